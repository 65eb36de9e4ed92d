/**
 * Texts that may be needed before anything else has been loaded, even the catalogs. They are copies
 * of the catalogs' texts.
 */
export const firstTexts: Record<string, Record<FirstText, string>> = {
  en: {
    "shared.waiting-for-network.title": "Waiting for network",
    "general.error": "Something went wrong, please try later!",
  },
  "zh-Hans": {
    "shared.waiting-for-network.title": "正在等待网络",
    "general.error": "出了点问题，请稍后再试！",
  },
  ru: {
    "shared.waiting-for-network.title": "Ожидание сети",
    "general.error": "Что-то пошло не так. Попробуйте позже!",
  },
  de: {
    "shared.waiting-for-network.title": "Warten auf Netzwerk",
    "general.error": "Etwas ist schiefgelaufen, bitte versuchen Sie es später noch einmal!",
  },
  fi: {
    "shared.waiting-for-network.title": "Odotetaan verkkoa",
    "general.error": "Jokin meni pieleen, yritä myöhemmin uudelleen!",
  },
}

type FirstText = "shared.waiting-for-network.title" | "general.error"
