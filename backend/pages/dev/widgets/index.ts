/*
 * Joins the families of samples into one menu and one page for each entry. The menu and the table
 * of pages both get their paths from `pathOf`, so a link and its page can't drift apart.
 */
import type { PageSource } from '../../../answers/sources.ts';
import { navigate } from '../../../builders/action.ts';
import { page } from '../../../builders/page.ts';
import { samplePage, type WidgetEntry } from '../../../builders/samples.ts';
import { card, cardSlot, header, titleSlot } from '../../../builders/widgets.ts';
import { allWidgets } from './all.ts';
import { basics } from './basics.ts';
import { carousels } from './carousels.ts';
import { lists } from './lists.ts';
import { phone } from './phone.ts';
import { progress } from './progress.ts';
import { showcase } from './showcase.ts';

/**
 * Kept apart from the basic widgets because the query "all" shows only these. A family added here
 * appears in the menu, among the pages and on the page with everything.
 */
const richFamilies: Readonly<Record<string, readonly WidgetEntry[]>> = {
  Carousels: carousels,
  Showcase: showcase,
  Progress: progress,
  Lists: lists,
  Phone: phone,
};
const families = { Basics: basics, ...richFamilies };
const entries = Object.values(families).flat();

/**
 * "Films of other shapes" becomes `/dev/widgets/films-of-other-shapes`. The family isn't part of
 * the path, so titles must differ across all families, and by more than upper and lower case.
 */
const pathOf = ({ title }: WidgetEntry) =>
  `/dev/widgets/${title.toLowerCase().replaceAll(' ', '-')}`;

/**
 * Links to the samples of every type. With the query "all", the page shows widgets of all types
 * itself, except for the basic ones.
 */
const list: PageSource = {
  answer: (visit) =>
    visit.query.has('all')
      ? allWidgets(Object.values(richFamilies).flat(), visit)
      : page(
          { pn: 'DevWidgets', pgid: 'dev_widgets' },
          [
            titleSlot('Widgets', 'Samples of every kind'),
            ...Object.entries(families).map(([family, members]) =>
              cardSlot(
                family,
                members.map((entry) => card(entry.title, entry.type, navigate(pathOf(entry)))),
                { header: header(family) },
              ),
            ),
          ],
          { pageTitle: 'Widgets' },
        ),
};

/**
 * Pairs of path and page, with the menu first. A new sample needs no edit here, only a place in
 * the array of its family.
 */
export const widgetPages: readonly [string, PageSource][] = [
  ['/dev/widgets', list],
  ...entries.map((entry): [string, PageSource] => [pathOf(entry), samplePage(entry)]),
];
