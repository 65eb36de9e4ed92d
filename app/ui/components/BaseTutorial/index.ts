export { BaseTutorial, type BaseTutorialProps, type TutorialPage } from "./BaseTutorial"
