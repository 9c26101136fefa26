/*
 * Makes `findCustomFieldView` the `mapper` through which the base factory finds views.
 */
import { BaseCustomFieldsFactory } from '../FieldMapper';
import { findCustomFieldView } from './customFieldViews';

export class CustomFieldsFactory extends BaseCustomFieldsFactory {
  mapper = findCustomFieldView;
}
