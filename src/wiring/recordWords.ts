/** Tables and columns in the words of the screens, where the server's names don't say what people see. */
export const recordWords: Readonly<Record<string, string>> = {
  Inspections: 'inspection',
  InspectionInspect: 'inspect',
  InspectionInspectToItem: 'rated item',
  InspectionInspectImage: 'photo of a rated item',
  InspectionImage: 'photo of an inspection',
  ChecklistTasksToChecklistAreas: 'task of a checklist',
  ChecklistAreasToChecklist: 'area of a checklist',
  ChecklistImagesToChecklistArea: 'photo of a checklist',
  buildingname: 'name',
  inspectionStatus: 'status',
  isActive: 'status',
  isDone: 'tick',
  isInternal: 'type',
  ratingLevelsId: 'rating',
};
