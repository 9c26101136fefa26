export { IconNameArray, type IconName } from '@/assets/icons/iconNames';
