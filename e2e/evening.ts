/**
 * In the small hours, the agenda shows other things than during the day. So wherever and whenever the tests run, it is
 * evening: about eight o'clock at the back-end, and three hours earlier on phones with a time zone of their own.
 */
const toEvening = ((53 - new Date().getUTCHours()) % 24) - 9;
const zone = (hours: number) => `Etc/GMT${hours > 0 ? '-' : '+'}${Math.abs(hours)}`;
process.env['TZ'] = zone(toEvening);
export const eveningOnPhones = zone(toEvening - 3);
