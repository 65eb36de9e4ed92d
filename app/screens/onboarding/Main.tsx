import { messages } from "./messages"
import { OnboardingPager, type TutorialProps } from "./OnboardingPager"
import appointmentPicture from "./pictures/appointment.svg"
import communityPicture from "./pictures/community.svg"
import monetizationPicture from "./pictures/monetization.svg"
import topicsPicture from "./pictures/topics.svg"

/** The tutorial that introduces the client. */
export const Main = ({ onClose }: TutorialProps) => (
  <OnboardingPager
    data={[
      {
        title: messages.page1Headline(),
        description: messages.page1Description(),
        image: communityPicture,
      },
      {
        title: messages.page2Headline(),
        description: messages.page2Description(),
        image: topicsPicture,
      },
      {
        title: messages.page3Headline(),
        description: messages.page3Description(),
        image: monetizationPicture,
      },
      {
        title: messages.page4Headline(),
        description: messages.page4Description(),
        image: appointmentPicture,
      },
    ]}
    onClose={onClose}
  />
)
