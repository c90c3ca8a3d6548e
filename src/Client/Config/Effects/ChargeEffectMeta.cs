/*
 * Reuses the amount and percentage fields of AmountEffectMeta without adding any.
 */
namespace Game;

public sealed class ChargeEffectMeta : AmountEffectMeta;
