/*
 * Ties the fields of a job row to their table columns and tells whether its text exists. The
 * localisation check covers LocalisationKey alone; JobName is read through the name column and
 * isn't looked up.
 */
#include "Rules/Data/Import/Job.h"
#include "Rules/Data/Import/Columns.h"
#include "Rules/Data/Localisation.h"

namespace VRN2 {

void Job::Describe(Engine::TypeBuilder<Job>& type) {
    type.Namespace("VRN2.Data.Import").Base<VRNThemeableAsset>();
    type.WrittenField("Salary", &Job::Salary, Columns::Simple());
    type.WrittenField("Taxes", &Job::Taxes, Columns::Simple());
    type.WrittenField("LuckyNumberBonus", &Job::LuckyNumberBonus, Columns::Simple());
    type.WrittenField("JobName", &Job::JobName, Columns::Name());
    type.WrittenField("EducationLevel", &Job::EducationLevel, Columns::Simple());
    type.WrittenField("LocalisationKey", &Job::LocalisationKey, Columns::Key());
}

bool Job::LocalisationKeysExist() const {
    return HasLocalization(LocalisationKey);
}

}
