/*
 * Gathers the wording of the discovery screens, each entry pairing an id with its English text. An
 * entry is a function, so a caller such as `chooseRooms` writes `texts.noRooms()` to get the
 * string.
 */
import { text } from "@/foundation"

/**
 * The limits named here, up to 3 subcategories and three or more topics, are only wording. Code
 * that enforces such a limit has to be changed together with the sentence.
 */
export const texts = {
  allCategories: text("discovery.allCategories", "All categories"),
  allSubCategories: text("discovery.allSubCategories", "All"),
  chooseCategories: text(
    "discovery.chooseCategories",
    "Choose the most suitable categories so that your group can be found in the Discovery section. You can choose up to 3 subcategories",
  ),
  selectInterestsHeader: text("discovery.selectInterestsHeader", "What are you interested in?"),
  selectInterestsSubHeader: text(
    "discovery.selectInterestsSubHeader",
    "Choose three or more topics",
  ),
  categoriesHeader: text("discovery.categories.header", "Discovery category"),
  roomCreationCategoriesHeader: text("discovery.categories.room-creation-header", "Category"),
  save: text("edit.edit-screen.name", "Save"),
  saveSubCategories: text("discovery.categories.save-subcategories", "subcategories"),
  save1SubCategory: text("discovery.categories.save-1-subcategory", "subcategory"),
  done: text("btn.done", "Done"),
  show: text("edit.apply-button.name", "Show"),
  includingYourFriends: text("discovery.followings", "including your friends"),
  noRooms: text(
    "discovery.categories.no-categories-message",
    "There are no channels for this tag yet. You can create the first one!",
  ),
}
