/*
 * Lets the person at the panel feed pictures and codes to the simulated phone, through its scanner
 * module and its photo gallery. Both sections read the module's state when they are drawn and
 * write back through `change` or `calls`. Image files take one more path: the file field reads the
 * picked file as Base64, writes it to the phone's cache folder and hands the resulting path to the
 * section.
 */
import type { Phone } from '../../../src/native/simulated/phone.ts';
import { button, choice, element, row, textField, toggle } from './dom.ts';
import type { Section } from './section.ts';

/** Chooses what the phone's camera sees. */
export const cameraSection: Section = {
  title: 'Camera',
  shows: ({ modules: { QRScannerModule } }) => QRScannerModule.state,
  draw: (phone) => {
    const { QRScannerModule } = phone.modules;
    const { inView, code, isCameraBroken, liveCameras, isTorchOn } = QRScannerModule.state;
    // The row after the choice depends on `inView`: 'code' brings a text field, 'picture' a file
    // field, and the other two values bring none. The last row reports `liveCameras` as on from 1
    // upwards.
    return [
      row(
        choice(
          'Camera sees',
          {
            nothing: 'Nothing',
            code: 'A code',
            picture: 'A picture',
            computerCamera: 'This computer’s camera',
          },
          inView,
          (chosen) => QRScannerModule.change({ inView: chosen }),
        ),
      ),
      ...(inView === 'code'
        ? [
            row(
              textField('Text of the code', code, (text) => QRScannerModule.change({ code: text })),
            ),
          ]
        : []),
      ...(inView === 'picture'
        ? [
            row(
              fileField('Picture in view', phone, (picture) => QRScannerModule.change({ picture })),
            ),
          ]
        : []),
      row(
        toggle('Does not start', isCameraBroken, (isBroken) =>
          QRScannerModule.change({ isCameraBroken: isBroken }),
        ),
        `Camera ${liveCameras > 0 ? 'on' : 'off'}, torch ${isTorchOn ? 'on' : 'off'}`,
      ),
    ];
  },
};

/** Adds photos to the phone, from which the user can pick one in the app. */
export const photoSection: Section = {
  title: 'Photos',
  shows: ({ modules: { PhotoGallery } }) => PhotoGallery.state,
  draw: (phone) => {
    const { PhotoGallery } = phone.modules;
    const add = (path: string) => void PhotoGallery.calls.saveFile(path);
    // The setter does nothing, because the text is only read when the button is pressed. An empty
    // field then adds nothing.
    const code = textField('Text of a new code', '', () => undefined);
    const count = PhotoGallery.state.pictures.length;
    return [
      row(
        code,
        button('Add a code', () => code.value && add(`code:${code.value}`)),
      ),
      row(
        fileField('New picture', phone, add),
        button('Add a PDF', () => void storeFile(phone, 'Bill.pdf', btoa('%PDF-1.4')).then(add)),
      ),
      row(`${count} ${count === 1 ? 'photo' : 'photos'}`),
    ];
  },
};

/** A field that stores the chosen file on the phone and passes its path to `take`. */
function fileField(label: string, phone: Phone, take: (path: string) => void): HTMLInputElement {
  const field = element('input', {
    type: 'file',
    accept: 'image/*',
    ariaLabel: label,
    onchange: () => {
      // The list is empty when no file was picked, and then nothing is stored.
      const [file] = field.files ?? [];
      if (file) {
        void readFile(file)
          .then((content) => storeFile(phone, file.name, content))
          .then(take);
      }
    },
  });
  return field;
}

/**
 * `content` must be Base64, as `readFile` and the `btoa` call of the PDF button supply it. The
 * promise gives the path that `take` receives.
 */
function storeFile({ modules }: Phone, name: string, content: string): Promise<string> {
  return modules.CacheFolder.calls.writeFile(name, content);
}

/** The file's content in Base64. */
function readFile(file: File): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    // The reader returns a data URL, and only the part after its first comma is the content:
    // 'data:image/png;base64,iVBO' becomes 'iVBO'.
    reader.onload = () => resolve((reader.result as string).replace(/^.*?,/, ''));
    reader.onerror = () => reject(reader.error ?? new Error('The file can’t be read'));
    reader.readAsDataURL(file);
  });
}
