/*
 * Decides whether a date falls into one range or a list of ranges, whose ends are kept as texts
 * and parsed through the DateManager when asked for. The forms differ at the edges: DateRangeData
 * and TVKDateRange leave the end out, DateRangeMetadata counts it in. Calls that take no date use
 * DateManager::CurrentDate, so they follow the shifted clock.
 */
#include "TVK/Dates/DateRanges.h"
#include "Engine/Core/Text.h"
#include "TVK/DataImport/ImportAttributes.h"
#include "TVK/Dates/DateManager.h"
#include <algorithm>

namespace TVK {

void RegisterDateRanges() {
    Engine::Types::Register<DateRangeData, DateRangeListData, DateRangeMetadata>();
}

void DateRangeBase::Describe(Engine::TypeBuilder<DateRangeBase>& type) {
    type.Namespace("TVK.Dates").Base<ImportableDataAsset>();
}

void DateRangeData::Describe(Engine::TypeBuilder<DateRangeData>& type) {
    type.Namespace("TVK.Dates").Base<DateRangeBase>();
    type.WrittenField("m_StartDate", &DateRangeData::m_StartDate);
    type.WrittenField("m_EndDate", &DateRangeData::m_EndDate);
    type.WrittenField("m_HasStart", &DateRangeData::m_HasStart);
    type.WrittenField("m_HasEnd", &DateRangeData::m_HasEnd);
}

// Parses anew on each call and throws std::invalid_argument where the text is no date, so ask
// HasStart first.
DateTime DateRangeData::StartDate() const {
    return DateManager::ParseDate(m_StartDate);
}
DateTime DateRangeData::EndDate() const {
    return DateManager::ParseDate(m_EndDate);
}

bool DateRangeData::IsActive(DateTime date) const {
    // A side is parsed only if its flag is set, so an open side can't throw. A range that ends at
    // 10:00 is off at 10:00 sharp.
    return (!m_HasStart || StartDate() <= date) && (!m_HasEnd || date < EndDate());
}

void DateRangeData::Init(const std::string& startDate, const std::string& endDate) {
    m_HasStart = DateManager::TryParseDate(startDate).has_value();
    // A text that fails leaves the former one in place; the flag alone says whether the side
    // counts.
    if (m_HasStart) m_StartDate = startDate;
    m_HasEnd = DateManager::TryParseDate(endDate).has_value();
    if (m_HasEnd) m_EndDate = endDate;
}

TimeSpan DateRangeData::Range() const {
    return m_HasStart && m_HasEnd ? EndDate() - StartDate() : TimeSpan::max();
}

void TVKDateRange::Describe(Engine::TypeBuilder<TVKDateRange>& type) {
    type.Namespace("TVK.Dates");
    type.WrittenField("Start", &TVKDateRange::Start).WrittenField("End", &TVKDateRange::End);
}

DateTime TVKDateRange::StartDate() const {
    return DateManager::ParseDate(Start);
}
DateTime TVKDateRange::EndDate() const {
    return DateManager::ParseDate(End);
}
bool TVKDateRange::IsActive() const {
    return IsActive(DateManager::CurrentDate());
}
bool TVKDateRange::IsActive(DateTime date) const {
    // An empty side means never on here, not open as in DateRangeData. Testing for it first also
    // keeps empty texts from the parser, which throws.
    return !Start.empty() && !End.empty() && StartDate() <= date && date < EndDate();
}

void DateRangeListData::Describe(Engine::TypeBuilder<DateRangeListData>& type) {
    type.Namespace("TVK.Dates").Base<DateRangeBase>();
    type.WrittenField("DateRanges", &DateRangeListData::DateRanges);
}

// Where ranges overlap, the first in the list wins. The pointer leads into DateRanges and holds
// only until that list changes.
const TVKDateRange* DateRangeListData::Current() const {
    const auto found = std::find_if(
        DateRanges.begin(), DateRanges.end(), [](const TVKDateRange& range) { return range.IsActive(); });
    return found != DateRanges.end() ? &*found : nullptr;
}

DateTime DateRangeListData::StartDate() const {
    const TVKDateRange* const range = Current();
    // The first of all dates stands for "none is on now"; HasStart and HasEnd say true even then.
    return range ? range->StartDate() : Engine::MakeDate(1, 1, 1);
}
DateTime DateRangeListData::EndDate() const {
    const TVKDateRange* const range = Current();
    return range ? range->EndDate() : Engine::MakeDate(1, 1, 1);
}

bool DateRangeListData::IsActive(DateTime date) const {
    return std::any_of(DateRanges.begin(), DateRanges.end(),
        [date](const TVKDateRange& range) { return range.IsActive(date); });
}

void DateRangeMetadata::Describe(Engine::TypeBuilder<DateRangeMetadata>& type) {
    type.Namespace("TVK.Dates").Base<Metadata>();
    type.WrittenField("DateRangeDataID", &DateRangeMetadata::DateRangeDataID, SimpleImportAttribute(true));
    type.WrittenField("Dates", &DateRangeMetadata::Dates, SimpleImportAttribute());
}

std::vector<DateRangeMetadata::DatePair> DateRangeMetadata::GetPairs(bool ignoreCache) const {
    // Later changes to Dates show only with ignoreCache, which neither reads nor fills the cache.
    // An empty result isn't remembered, so a row without valid pairs is parsed at each call.
    if (!ignoreCache && !m_StartEndPairs.empty()) return m_StartEndPairs;
    std::vector<DatePair> pairs;
    // Of five texts, the pairs at 0 and 2 are read and the last text is dropped. Writing i + 1 on
    // the left avoids size() - 1, which would wrap round for an empty list.
    for (std::size_t i = 0; i + 1 < Dates.size(); i += 2) {
        const auto isOpen = [&](std::size_t side) {
            return Engine::Text::EqualsIgnoringCase(Dates[side], "none");
        };
        const DatePair pair{DateManager::TryParseDate(Dates[i]), DateManager::TryParseDate(Dates[i + 1])};
        // A side without a date must say "none" in any case of letters; "none" as the end gives an
        // open pair, while "soon" drops the whole pair.
        if ((pair.Start || isOpen(i)) && (pair.End || isOpen(i + 1))) pairs.push_back(pair);
    }
    if (!ignoreCache) m_StartEndPairs = pairs;
    return pairs;
}

bool DateRangeMetadata::IsPairActive(const DatePair& pair, DateTime date) {
    // With both ends included, two pairs that meet at 10:00 are both on at that moment.
    return (!pair.Start || *pair.Start <= date) && (!pair.End || date <= *pair.End);
}

bool DateRangeMetadata::IsActive() const {
    return IsActive(DateManager::CurrentDate());
}
bool DateRangeMetadata::IsActive(DateTime date) const {
    const auto pairs = GetPairs();
    return std::any_of(
        pairs.begin(), pairs.end(), [date](const DatePair& pair) { return IsPairActive(pair, date); });
}

std::optional<DateTime> DateRangeMetadata::GetEnd(DateTime date) const {
    for (const DatePair& pair : GetPairs()) {
        // No value may mean that this pair is open or that no pair is on; IsActive tells the two
        // apart.
        if (IsPairActive(pair, date)) return pair.End;
    }
    return std::nullopt;
}
std::optional<DateTime> DateRangeMetadata::EndDate() const {
    return GetEnd(DateManager::CurrentDate());
}

bool DateRangeMetadata::HasEnd() const {
    const auto pairs = GetPairs();
    // Also true where there are no valid pairs at all, though such a row is never active.
    return std::all_of(pairs.begin(), pairs.end(), [](const DatePair& pair) { return pair.End.has_value(); });
}

}
