/*
 * Builds a report's company block from the header's own fields, the given logo and one joined line
 * for city, state and zip.
 */
import type { ReportHeader } from '@/common/Account/usersService';
import { cityStateZip } from '@/common/Filters/cityStateZip';
import type { ReportCompany } from './reportHead';

export function companyOnReport(header: ReportHeader, logo: string | null): ReportCompany {
  const { companyCity, companyState, companyZip } = header;
  return { ...header, logo, companyCityStateZip: cityStateZip(companyCity, companyState, companyZip) };
}
