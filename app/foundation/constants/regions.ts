const codes = (text: string): readonly string[] => text.trim().split(/\s+/)

/** The countries to choose from. */
export const SUPPORTED_COUNTRIES = codes(`
  AG AT AU BE BG BY CA CH CM CY CZ DE DK EE ES FI FK FR GB GE GF GG GI GL GR HR HU IE IL IM IS
  IT JE KY KZ LC LI LT LU LV LY MC MD ME MF MK MN MT NL NO NZ PL PM PT RO RU SE SI SK SM TR UA
  US VA
`)

/** States, district and territories in the order of their English names. */
export const STATES_USA = codes(`
  AL AK AS AZ AR CA CO CT DE DC FM FL GA GU HI ID IL IN IA KS KY LA ME MH MD MA MI MN MS MO MT
  NE NV NH NJ NM NY NC ND MP OH OK OR PW PA PR RI SC SD TN TX UT VT VI VA WA WV WI WY
`)
