/** The service also sends some of the statuses in Chinese. */
const graded = ['Corrected', 'Checked', 'Commented', '已批改', '已审核', '已点评']

/** Whether homework marked by the service has a result to read. One whose grading failed has none. */
export const hasResult = ({ status }: { status: string }) => graded.includes(status)
