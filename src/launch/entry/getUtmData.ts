const names = ['utm_source', 'utm_medium', 'utm_campaign', 'utm_term', 'utm_content'] as const;

/** The campaign that brought the user, as far as it is known. */
export type CampaignData = Partial<Record<(typeof names)[number], string>>;

/** The campaign named in an address. Its texts stay as they are written there. */
export function getUtmData(url: string | null | undefined): CampaignData {
  const query = url?.split('?')[1] ?? '';
  const pairs = query.split('&').map((item) => item.split('='));
  const campaign = pairs.filter(([name, value]) => value !== undefined && isCampaignName(name));
  return Object.fromEntries(campaign.map(([name, value]) => [name, value]));
}

/** The campaign of a link that led to the install. */
export function extractUtmDataFromBranchParams(params: Record<string, unknown>) {
  return {
    is_first_session: params['+is_first_session'],
    utm_campaign: params['~campaign'],
    utm_medium: params['~feature'],
    utm_source: params['~channel'],
  };
}

const isCampaignName = (name?: string) => (names as readonly (string | undefined)[]).includes(name);
