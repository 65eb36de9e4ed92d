import { OnboardingPager, type TutorialProps } from "./OnboardingPager"
import appointmentPicture from "./pictures/appointment.svg"
import communityPicture from "./pictures/community.svg"
import monetizationPicture from "./pictures/monetization.svg"
import topicsPicture from "./pictures/topics.svg"
import { texts } from "./texts"

/** The tutorial that introduces the client. */
export const Main = ({ onClose }: TutorialProps) => (
  <OnboardingPager
    data={[
      {
        title: texts.page1Headline(),
        description: texts.page1Description(),
        image: communityPicture,
      },
      {
        title: texts.page2Headline(),
        description: texts.page2Description(),
        image: topicsPicture,
      },
      {
        title: texts.page3Headline(),
        description: texts.page3Description(),
        image: monetizationPicture,
      },
      {
        title: texts.page4Headline(),
        description: texts.page4Description(),
        image: appointmentPicture,
      },
    ]}
    onClose={onClose}
  />
)
