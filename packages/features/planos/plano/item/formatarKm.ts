/** "12,50 Km" */
export const formatarKm = (km: number): string => `${km.toFixed(2).replace('.', ',')} Km`;
