import { double, recordClass, text } from "@/platform/database"

/**
 * A seller's tax codes and rates for each kind of sale; the rates in per cent, with fractions.
 * Reached through its user only.
 */
export class TaxInfo extends recordClass("TaxInfo", "id", {
  id: text(),
  productVat: double({ optional: true }),
  paidPostVat: double({ optional: true }),
  appointmentVat: double({ optional: true }),
  subscriptionVat: double({ optional: true }),
  tipsDonationsVat: double({ optional: true }),
  productTaxCode: text({ optional: true }),
  paidPostTaxCode: text({ optional: true }),
  appointmentTaxCode: text({ optional: true }),
  subscriptionTaxCode: text({ optional: true }),
  tipsDonationsTaxCode: text({ optional: true }),
}) {}
