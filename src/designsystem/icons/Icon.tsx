import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { Path, Svg } from 'react-native-svg';
import { ICON_LINE_WIDTH, type IconShape } from '@/assets/icons/iconDrawing';
import { iconDrawings } from '@/assets/icons/iconDrawings';
import { IconNameArray, type IconName, type LocalIconName } from '@/assets/icons/iconNames';
import { ownEntry } from '@/platform/json';

interface IconProps {
  /** Width and height default to each other. If both are missing, the icon is 24 wide and high. */
  width?: number;
  height?: number;
  /** Replaces the main colour of the icon. */
  fill?: string;
  style?: StyleProp<ViewStyle>;
}

interface Props extends IconProps {
  name: IconName | LocalIconName;
}

/** Draws an icon. Screen readers skip it, so the view around it has to say what it means. */
export function Icon({ name, width, height, fill, style }: Props) {
  const { color, shapes } = iconDrawings[name];
  const side = width ?? height ?? 24;
  return (
    <Svg
      aria-hidden
      viewBox="0 0 24 24"
      width={side}
      height={height ?? side}
      fill="none"
      strokeLinecap="round"
      strokeLinejoin="round"
      // `flexShrink: 0` keeps browsers from shrinking the icon next to a long text.
      style={[styles.icon, style]}
    >
      {shapes.map((shape, index) => (
        <Path key={index} {...paint(shape, fill ?? color)} />
      ))}
    </Svg>
  );
}

const styles = StyleSheet.create({ icon: { flexShrink: 0 } });

function paint(shape: IconShape, mainColor: string) {
  const color = shape.color ?? mainColor;
  return 'line' in shape
    ? { d: shape.line, stroke: color, strokeWidth: shape.width ?? ICON_LINE_WIDTH }
    : { d: shape.area, fill: color, fillRule: 'evenodd' as const };
}

function iconComponent(name: IconName | LocalIconName) {
  return function NamedIcon(props: IconProps) {
    return <Icon {...props} name={name} />;
  };
}

export const CheckboxGreen = iconComponent('CheckboxGreen');
export const ChevronDown = iconComponent('ChevronDown');
export const CopyIcon = iconComponent('CopyIcon');
export const LightGreenCheckbox = iconComponent('LightGreenCheckbox');
export const NavBackIcon = iconComponent('NavBackIcon');
export const PlusInCircleIcon = iconComponent('PlusInCircleIcon');

const components = Object.fromEntries(IconNameArray.map((name) => [name, iconComponent(name)]));

/** Returns the icon that is registered under exactly this name, if there is one. */
export function getIconComponent(name?: string) {
  return name === undefined ? undefined : ownEntry(components, name);
}
