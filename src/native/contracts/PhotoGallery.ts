/** The pictures that the user sees in the phone's own gallery. */
export interface PhotoGallery {
  /** Copies a picture file into the gallery. */
  saveFile: (address: string) => Promise<void>;
}
