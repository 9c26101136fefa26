import type {
  RechargePlanCard,
  RechargePlanDetail,
  RechargePlanTag,
  RechargeStyles,
} from '@/network/wire/recharge';

interface RechargeCardProps {
  rechargeCardData: RechargePlanCard;
  tags?: readonly RechargePlanTag[];
  rechargeStyles?: RechargeStyles;
  /** Buys the plan; the picker runs it. */
  onRecharge: (plan: RechargePlanCard) => void;
  /** Of this very plan: the button waits with it. */
  isLoading: boolean;
  onDetailsClick: (planId: string | number) => void;
}

/** A plan in the list. */
export const RechargeCard = (_: RechargeCardProps) => null;

/** The figures of a plan in one row. */
export const PlanDetailsRow = (_: { rechargeDetails?: RechargePlanDetail }) => null;
