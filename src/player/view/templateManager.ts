import { backtick, throwError } from '../base/errorManager.ts';
import { detection } from '../device/detection.ts';
import { BaseView, type Template } from './BaseView.ts';
import { templates } from './templates.ts';

const report = throwError('templateManager')('getTemplate');
const byName: Record<string, Template | undefined> = templates;

/** Finds what draws a view by the view's name. On mobile devices a "Mobile" variant comes first. */
export const templateManager = {
  getTemplate(templateName: string): Template | undefined {
    if (!templateName) report(`${backtick('templateName')} argument empty`);
    const mobile = detection.isMobile ? byName[`${templateName}Mobile`] : undefined;
    const template = mobile ?? byName[templateName];
    if (!template) report('tried calling for an undefined template', backtick(templateName));
    return template;
  },
};

BaseView.setTemplateManager(templateManager);
