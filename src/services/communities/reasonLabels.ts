const labels: Record<string, string> = {
  spam: 'Spam',
  'off-topic': 'Off Topic',
  abuse: 'Offensive or insulting',
  other: 'Other',
};

/** How a moderator's reason reads: one of the site's own, or the words that were written. */
export const auditLogReasonLabel = (reason: string): string =>
  labels[reason.toLowerCase().replace(/[_ ]/g, '-')] ?? reason;
