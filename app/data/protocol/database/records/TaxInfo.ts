import { double, recordClass, text } from "@/platform/database"

/**
 * The tax codes and rates of a seller, for each kind of product. The rates are in per cent. Only
 * accessible through the user.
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
