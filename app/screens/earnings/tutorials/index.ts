export {
  AppointmentTutorial,
  PaidPostTutorial,
  ProductTutorial,
  SubscriptionsTutorial,
  TipsTutorial,
  type TutorialProps,
} from "./tutorials"
