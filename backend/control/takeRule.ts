import type { ReceivedRequest } from './ReceivedRequest.ts';
import type { Rule } from './Rule.ts';

/** The rule for a request, if any; one that has served its times leaves the list. */
export function takeRule(rules: Rule[], request: ReceivedRequest): Rule | undefined {
  const index = rules.findIndex((rule) => isFor(rule, request));
  const rule = rules[index];
  if (rule?.times !== undefined) {
    rule.times -= 1;
    if (rule.times <= 0) {
      rules.splice(index, 1);
    }
  }
  return rule;
}

function isFor({ page, action, path }: Rule, request: ReceivedRequest): boolean {
  if (page !== undefined) {
    return pageOf(request.body) === page;
  }
  if (action !== undefined) {
    return actionOf(request.body) === action;
  }
  return path === undefined ? /^\/(api|1)\//.test(request.path) : request.path === path;
}

function pageOf(body: unknown): string | undefined {
  return (body as { pageUri?: string } | undefined)?.pageUri?.split('?')[0];
}

function actionOf(body: unknown): string | undefined {
  return (body as { actionRequestContext?: { type?: string } } | undefined)?.actionRequestContext
    ?.type;
}
