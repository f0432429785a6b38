#pragma once
#include "Engine/Core/DateTime.h"
#include "TVK/DataStore/DataAssets.h"
#include <optional>
#include <string>
#include <vector>

// Times in which something is on, such as an event or a message. Dates stand in them as texts, in the form of
// the DateManager.

namespace TVK {

using Engine::DateTime;
using Engine::TimeSpan;

/// Makes bundles hand them out.
void RegisterDateRanges();

class DateRangeBase : public ImportableDataAsset {
public:
    static void Describe(Engine::TypeBuilder<DateRangeBase>& type);

    virtual DateTime StartDate() const = 0;
    virtual DateTime EndDate() const = 0;
    virtual bool HasStart() const = 0;
    virtual bool HasEnd() const = 0;
    virtual bool IsActive(DateTime date) const = 0;
    virtual void Init(const std::string& startDate, const std::string& endDate) {}
};

/// One range, which may be open on either side. The start belongs to it, the end doesn't.
class DateRangeData final : public DateRangeBase {
public:
    static void Describe(Engine::TypeBuilder<DateRangeData>& type);

    DateTime StartDate() const override;
    DateTime EndDate() const override;
    bool HasStart() const override { return m_HasStart; }
    bool HasEnd() const override { return m_HasEnd; }
    bool IsActive(DateTime date) const override;
    /// A text that is no date leaves that side open.
    void Init(const std::string& startDate, const std::string& endDate) override;

    const std::string& StartDateString() const { return m_StartDate; }
    const std::string& EndDateString() const { return m_EndDate; }
    TimeSpan Range() const; ///< the longest there is where a side is open

private:
    std::string m_StartDate;
    std::string m_EndDate;
    bool m_HasStart = true;
    bool m_HasEnd = true;
};

/// The start belongs to it, the end doesn't.
struct TVKDateRange {
    std::string Start;
    std::string End;

    static void Describe(Engine::TypeBuilder<TVKDateRange>& type);

    DateTime StartDate() const;
    DateTime EndDate() const;
    bool IsActive() const; ///< now
    bool IsActive(DateTime date) const;
};

/// Several ranges; on while any of them is. Its start and end are those of the one that is on now, or else
/// the first of all dates.
class DateRangeListData final : public DateRangeBase {
public:
    std::vector<TVKDateRange> DateRanges;

    static void Describe(Engine::TypeBuilder<DateRangeListData>& type);

    DateTime StartDate() const override;
    DateTime EndDate() const override;
    bool HasStart() const override { return true; }
    bool HasEnd() const override { return true; }
    bool IsActive(DateTime date) const override;

private:
    const TVKDateRange* Current() const;
};

/// A row of a content table that lists ranges. Here the ends belong to them, too.
class DateRangeMetadata : public Metadata {
public:
    struct DatePair {
        std::optional<DateTime> Start;
        std::optional<DateTime> End;
    };

    std::string DateRangeDataID;
    std::vector<std::string> Dates; ///< start and end by turns; "none" is an open side

    static void Describe(Engine::TypeBuilder<DateRangeMetadata>& type);

    /// Pairs with a text that is no date are left out.
    std::vector<DatePair> GetPairs(bool ignoreCache = false) const;
    bool IsActive() const; ///< now
    bool IsActive(DateTime date) const;
    static bool IsPairActive(const DatePair& pair, DateTime date);

    /// The end of the first pair that is on then.
    std::optional<DateTime> GetEnd(DateTime date) const;
    std::optional<DateTime> EndDate() const;
    bool HasEnd() const; ///< whether all pairs have one

private:
    mutable std::vector<DatePair> m_StartEndPairs;
};

}
