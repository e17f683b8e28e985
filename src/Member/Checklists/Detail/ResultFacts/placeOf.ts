import type { ShownChecklist } from '@/domain/Checklists/checklist';

/** Where a checklist was worked through: at its building when it has one, else at the customer's own address. */
export function placeOf(checklist: ShownChecklist) {
  const { buildingname, buildingAddress, buildingCity, buildingState, buildingZip } = checklist;
  if (Number(checklist.customerBuildingId)) {
    return {
      building: buildingname,
      address: buildingAddress,
      city: buildingCity,
      state: buildingState,
      zip: buildingZip,
    };
  }
  const { customerAddress: address, customerCity: city, customerState: state, customerZip: zip } = checklist;
  return { building: null, address, city, state, zip };
}
