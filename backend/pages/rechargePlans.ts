/*
 * Builds the page on which the user picks a recharge plan for one phone. The answer reads the
 * phone from the request context, fills in what is missing from the network found for the number,
 * and puts the plans into a searchable widget under a bar that shows the phone and its network.
 * From the bar, the user can change the operator and then the circle, and both steps carry the
 * same context along until it reopens this page. A number that can't be read leads to an empty
 * page with a sheet over it. Sample plans can stand in for the usual ones.
 */
import type { ScreenType } from '@/navigation/Routes';
import type { Action } from '@/network/wire/action';
import type { RichCard } from '@/network/wire/card';
import type {
  RechargeButtonStyle,
  RechargeCardsSearchWidgetData,
  RechargeNavigationBarData,
  RechargePlanCard,
  RechargeStyles,
} from '@/network/wire/recharge';
import type { PageSource } from '../answers/sources.ts';
import { action, navigate } from '../builders/action.ts';
import { backButton, navigationBar } from '../builders/navigationBar.ts';
import { neverCached, page, slot, widget } from '../builders/page.ts';
import { sheetPage } from '../builders/sheet.ts';
import { button, card, cardList, iconPicture, picture, richText } from '../builders/widgets.ts';
import { planFilters } from '../recharges/filters.ts';
import { networkOf, operatorWithId, type Operator } from '../recharges/operators.ts';
import { categories, plansOf } from '../recharges/plans.ts';
import type { RechargedPhone } from '../recharges/recharges.ts';
import { readMobileNumber } from '../session/users.ts';

export const WHOSE_PHONE_PAGE = '/bills/mobile_recharge/contacts';
export const PLAN_PAGE = '/bills/mobile_recharge/plan/v1';
/**
 * The steps in rechargeNetwork.ts answer this page and the one after it, and the last of them
 * opens PLAN_PAGE again.
 */
export const OPERATOR_PAGE = '/bills/mobile_recharge/operator';

/** The request context with which a page of plans is opened. */
export interface PlanPageContext extends RechargedPhone {
  /** Shows these plans in place of the operator's usual ones. */
  sample?: '600 plans' | 'Fields missing';
}

/**
 * Opens a page for one phone. The phone number is sent in the request context, never in the address
 * of the page.
 */
export const openForPhone = (
  url: string,
  recharged: PlanPageContext,
  screenType?: ScreenType,
): Action =>
  navigate(url, {
    screenType,
    params: { requestContext: { type: 'KVBILLS__RECHARGE_PLAN_PAGE', ...recharged } },
  });

/**
 * The page with plans and the page without them share this name.
 */
const name = { pn: 'RechargePlans', pgid: 'recharge_plans' };

export const rechargePlans: PageSource = {
  answer: ({ state, user, origin, requestContext }) => {
    // The cast checks nothing at run time. So the number is read again below, and an operator or
    // circle that is absent is filled in from the number's network.
    const recharged = requestContext as PlanPageContext;
    const { sample } = recharged;
    // The code below uses this result and not the raw field, so the comparison with the user's own
    // number, the bar and the recharge action all work with the same form of it.
    const mobileNumber = readMobileNumber(recharged.mobileNumber);
    if (!mobileNumber) {
      return pageWithoutPlans(origin);
    }
    // This network is only the default. What the user chose on the pages for operator and circle
    // comes back in the context and takes precedence, each field on its own.
    const network = networkOf(state, mobileNumber);
    const operator = operatorWithId(recharged.operator) ?? network.operator;
    // The phone with its gaps filled. A name from the context wins, then "Your number" if it is
    // the user's own. For other numbers the name stays undefined, and the bar shows "New number"
    // instead.
    const phone: RechargedPhone = {
      mobileNumber,
      name: recharged.name ?? (mobileNumber === user.mobileNumber ? 'Your number' : undefined),
      operator: operator.id,
      circle: recharged.circle ?? network.circle,
    };
    // The sample "Fields missing" brings only cards and one category, without style, filters or
    // search bar, so the widget has to do without them. The recharge action is added to each
    // variant, and it carries the phone but not the sample. That is why findPlan has to look
    // through the sample plans too.
    const data: RechargeCardsSearchWidgetData = {
      ...(sample === 'Fields missing'
        ? { data: { rechargePlanCards: incompletePlans, rechargeCategories: ['Popular'] } }
        : planData(operator, origin, sample === '600 plans')),
      rechargeAction: action('DEV__RECHARGE', { params: { ...phone } }),
    };
    // The sample is put back here, so that the Change button hands it on and the reopened page
    // shows the same kind of plans.
    const bar = barOf({ ...phone, sample }, operator, origin);
    return page(name, [slot('plans', widget('RECHARGE_CARD_SEARCH_WIDGET', data))], {
      layoutParams: { headerHeight: 170, backgroundColor: '#F9FAFB' },
      navigationBar: widget('NAVIGATION_BAR_WIDGET', bar),
    });
  },
};

/**
 * Shown for a landline or a foreign number, and if the app has lost the number on the way to this
 * page.
 */
const pageWithoutPlans = (origin: string) =>
  page(name, [slot('plans', widget('RECHARGE_CARD_SEARCH_WIDGET', {}))], {
    ...neverCached,
    navigationBar: navigationBar('No plans', { closeButton: backButton(origin) }),
    pageNudges: {
      BOTTOMSHEET: {
        canDismissBottomSheet: true,
        pageResponse: sheetPage(
          'This number can’t be recharged',
          'Choose an Indian mobile number',
          undefined,
          button('Choose another number', navigate(WHOSE_PHONE_PAGE, { screenType: 'Search' })),
        ),
      },
    },
  });

/**
 * The expanded bar has two rows, the phone and below it the network with its Change button. The
 * collapsed bar keeps only the network. Callers must pass a context whose operator and circle are
 * already filled in, as the text and the Change button use them directly.
 */
function barOf(
  recharged: PlanPageContext,
  operator: Operator,
  origin: string,
): RechargeNavigationBarData {
  const { name: whose, mobileNumber, circle } = recharged;
  const network = `${operator.name}, ${circle}`;
  // There is no room for a margin here, and this is the only view type without one.
  const phone = row(whose ?? 'New number', mobileNumber, {
    viewType: 'PRIMITIVE_CARD',
    avatar: {},
  });
  // The whole context goes along. The operator step then replaces only the operator and the circle
  // step only the circle, so the number, the name and the sample survive both.
  const change = row(network, undefined, {
    icon: picture(origin, operator.logo, { width: 32, height: 32 }),
    next: button('Change', openForPhone(OPERATOR_PAGE, recharged), { buttonViewType: 'LINK' }),
  });
  const list = cardList([phone]);
  // The second row goes into the data of the first list as its subWidget. The list and its data
  // are both copied, so that their other fields are kept.
  return {
    closeButton: backButton(origin),
    collapsedWidget: widget('RICH_TEXT_TITLE', {
      // This centres the text in the bar.
      containerStyle: { width: 140, marginTop: 8, justifyContent: 'center' },
      renderableComponents: [
        {
          value: richText(network, {
            noOfLines: 1,
            style: { fontSize: 14, lineHeight: 20, fontWeight: 'semibold', color: '#1D2939' },
          }),
        },
      ],
    }),
    expandedWidget: { ...list, data: { ...list.data, subWidget: cardList([change]) } },
  };
}

/** A card without a frame. Its title has only one line, to leave room for what is below it. */
const row = (title: string, description?: string, options?: RichCard) =>
  card(title, description, undefined, {
    title: {
      value: richText(title, {
        noOfLines: 1,
        style: { color: '#1D2939', fontWeight: 'semibold' },
      }),
    },
    ...options,
    style: {
      backgroundColor: 'transparent',
      borderWidth: 0,
      borderRadius: 0,
      paddingLeft: 0,
      paddingRight: 0,
      paddingTop: 0,
      paddingBottom: 0,
      marginBottom: 0,
    },
  });

/**
 * Gives the widget its cards, categories, tags, style, filters and search bar. Each tag type
 * listed here needs an entry of the same name in tagStyleMap below to get its colours.
 */
function planData(
  operator: Operator,
  origin: string,
  areMany: boolean,
): RechargeCardsSearchWidgetData {
  // The larger set also gets a category that holds each plan. A plan in "Popular" ends up in "All"
  // and "Popular", and a plan without categories in "All" alone.
  const plans = plansOf(operator, origin, areMany ? 600 : 300);
  // The category list reuses this name, so the cards and the list can't come to differ in
  // spelling.
  const all = { categoryName: 'All' };
  return {
    data: {
      rechargePlanCards: areMany
        ? plans.map((plan) => ({ ...plan, categories: [all, ...(plan.categories ?? [])] }))
        : plans,
      rechargeCategories: areMany ? [all.categoryName, ...categories] : categories,
      tags: [
        { type: 'BESTSELLER', title: 'Bestseller' },
        { type: 'DISCONTINUED', title: 'Discontinued' },
        { type: 'PLAN_DISCONTINUED', title: 'Ends soon' },
      ],
    },
    style,
    filters: { data: planFilters },
    searchBar: {
      value: {
        searchHint: { text: 'Search by amount or validity' },
        searchIcon: iconPicture(origin, 'app/search.png'),
      },
    },
  };
}

/** Finds a plan by its id, among the sample plans too. */
export const findPlan = (operator: Operator, origin: string, id: unknown) =>
  [...plansOf(operator, origin, 600), ...incompletePlans].find(
    ({ rechargePlanId }) => rechargePlanId === id,
  );

/**
 * The line height follows the font size: 14 gives 18, and 16 gives 20. Like tagStyle, this must
 * stay above the style object, which calls both while the module loads.
 */
const rechargeButton = (backgroundColor: string, fontSize: number): RechargeButtonStyle => ({
  containerStyle: { backgroundColor },
  labelStyle: { fontSize, lineHeight: fontSize + 4, fontWeight: 'semibold', color: '#FFFFFF' },
});

const tagStyle = (backgroundColor: string, color: string) => ({
  containerStyle: { backgroundColor, borderRadius: 8, paddingLeft: 8, paddingRight: 8 },
  labelStyle: { fontSize: 12, lineHeight: 20, color },
});

/**
 * The button has a larger label in the sheet than on the cards. The keys of tagStyleMap are the
 * tag types that planData lists. The tag "UNKNOWN" of a sample plan is in neither place, which
 * shows how the page copes with a tag it has no title or colours for.
 */
const style: RechargeStyles = {
  amount: { fontSize: 20, lineHeight: 28, fontWeight: 'bold', color: '#1D2939' },
  rechargeButton: rechargeButton('#4D43FE', 14),
  rechargeButtonInSheet: rechargeButton('#4D43FE', 16),
  tagStyleMap: {
    BESTSELLER: tagStyle('#D1FADF', '#027A48'),
    DISCONTINUED: tagStyle('#F2F4F7', '#475467'),
    PLAN_DISCONTINUED: tagStyle('#FEF0C7', '#93370D'),
  },
};

/**
 * Each incomplete plan shares this list. The name must match the only category that the answer
 * offers with these plans, or they would belong to a category that isn't listed.
 */
const popular = [{ categoryName: 'Popular' }];

/** Sample plans of which each lacks other fields. */
const incompletePlans: RechargePlanCard[] = [
  {
    rechargePlanId: 'whole',
    rechargeActionTitle: 'Recharge',
    categories: popular,
    rechargePlanDetail: {
      amountDetail: { value: 299, valueText: '299' },
      validityDetail: { value: 28, valueText: '28 days', label: 'Validity' },
      dataDetail: { value: 2, valueText: '2.00 GB/day', label: 'Data' },
      description: 'All but pictures and tags',
    },
  },
  {
    rechargePlanId: 'no price',
    rechargeActionTitle: 'Recharge',
    categories: popular,
    rechargePlanDetail: {
      validityDetail: { value: 28, valueText: '28 days', label: 'Validity' },
      description: 'Nobody knows the price',
    },
  },
  {
    rechargePlanId: 'only price',
    rechargeActionTitle: 'Recharge',
    categories: popular,
    rechargePlanDetail: { amountDetail: { value: 10, valueText: '10' } },
  },
  {
    rechargePlanId: 'no title',
    tags: ['UNKNOWN'],
    categories: popular,
    rechargePlanDetail: {
      amountDetail: { value: 20, valueText: '20' },
      talktimeDetail: { value: 14.95, valueText: '₹14.95', label: 'Talktime' },
      description: 'A tag that the page says nothing of, and a benefit without a picture',
      specialBenefits: [{ name: 'Music' }],
    },
  },
  { rechargePlanId: 'nothing', categories: popular },
  {
    rechargeActionTitle: 'Recharge',
    categories: popular,
    rechargePlanDetail: {
      amountDetail: { value: 30, valueText: '30' },
      description: 'Without an id it can neither be bought nor looked at',
    },
  },
];
