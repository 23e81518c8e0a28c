import { diamondRepository } from '@/member-frame/data/diamonds';
import { showFailure } from '@/member-frame/kit/showFailure';
import { bvAlert } from '@/services/alert';

type Reason = Parameters<typeof diamondRepository.reportRedemption>[0]['reason'];

export interface ReportTexts {
  title: string;
  question: string;
  /** The button for a discount that the merchant refused. */
  notHonoured: string;
  success: [title: string, message: string];
  /** The message is for errors that have none. */
  failure: [title: string, message?: string];
}

/** Asks what went wrong with a redemption, and reports it. */
export function askToReport(redemptionId: number, texts: ReportTexts): void {
  const submitReport = (reason: Reason) => async () => {
    try {
      await diamondRepository.reportRedemption({ redemptionId, reason });
      bvAlert(...texts.success);
    } catch (error) {
      const [title, message] = texts.failure;
      showFailure(title, error, message);
    }
  };
  bvAlert(texts.title, texts.question, [
    { text: texts.notHonoured, onPress: submitReport('not_honoured') },
    { text: 'Wrong amount', onPress: submitReport('wrong_amount') },
    { text: 'Cancel', style: 'cancel' },
  ]);
}
