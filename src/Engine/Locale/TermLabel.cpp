/*
 * A label translates its term again on each trigger, be it enabling, a new term, a language change
 * or a changed value, and hands the result to the label beside it.
 */
#include "Engine/Locale/TermLabel.h"
#include "Engine/Core/Types.h"
#include "Engine/Scene/Object.h"

namespace Engine {

void TermLabel::Describe(TypeBuilder<TermLabel>& type) {
    type.Base<Component>().Field("term", &TermLabel::m_Term).Operation("SetTerm", &TermLabel::SetTerm);
}

void TermLabel::SetTerm(std::string term) {
    m_Term = std::move(term);
    Refresh();
}

void TermLabel::Refresh() {
    ITermTarget* const label = Get<ITermTarget>();
    if (m_Term.empty() || !label) return;
    // Looked up at each refresh, so the values may change or go without leaving a stale pointer.
    const TermValues* const values = GetInParents<TermValues>();
    label->ShowTerm(Language::Translate(m_Term, values ? values->Values() : TermParameters()));
}

void TermLabel::Enabled() {
    Language::Changed().AddOnce(this, &TermLabel::Refresh);
    // Catches up on a language change missed while disabled.
    Refresh();
}

void TermLabel::Disabled() {
    Language::Changed().Remove(this, &TermLabel::Refresh);
}

void TermValues::Describe(TypeBuilder<TermValues>& type) {
    type.Base<Component>().Field("values", &TermValues::m_Values);
}

void TermValues::Set(const std::string& name, std::string value) {
    m_Values[name] = std::move(value);
    for (TermLabel* label : GetObject().GetAllInChildren<TermLabel>(true))
        label->Refresh();
}

}
