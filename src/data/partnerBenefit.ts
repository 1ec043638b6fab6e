/** A discount that a partner company gives to users of the app. */
export type PartnerBenefit = {
  id: string;
  title: string;
  partnerName: string;
  description: string;
  imageUrl: string | null;
  discountCode: string | null;
  url: string | null;
};

export type PartnerBenefitRow = {
  id: number;
  title: string;
  partner_name: string;
  description: string | null;
  image_url: string | null;
  discount_code: string | null;
  url: string | null;
};

/** Null for an empty text. */
const filled = (text: string | null | undefined) => text?.trim() || null;

export const toPartnerBenefit = (row: PartnerBenefitRow): PartnerBenefit => ({
  id: String(row.id),
  title: row.title,
  partnerName: row.partner_name,
  description: row.description ?? '',
  imageUrl: filled(row.image_url),
  discountCode: filled(row.discount_code),
  url: filled(row.url),
});
