/** Set at build time. */
export const supportEmail = process.env.EXPO_PUBLIC_SUPPORT_EMAIL || 'support@quorvel.example';
