#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

class Tracked;

/// What a document may cost at most.
struct JsonLimits {
    std::size_t maxText = 64u << 20;    ///< bytes of the text
    std::size_t maxMemory = 256u << 20; ///< bytes of what is built from it
    int maxDepth = 64;
};

/// Reads JSON value by value, in the order in which it stands, straight into typed values: no tree is built,
/// so a hostile text costs no more than what it is allowed to build.
///
/// The first failure ends the reading: from then on every call answers false. A reader for content files goes
/// on instead after what merely doesn't fit, so that one wrong field doesn't take the rest along.
class JsonReader {
public:
    enum class Token { Object, List, Text, Number, True, False, Null, End };

    explicit JsonReader(std::string_view text, const JsonLimits& limits = {});

    /// For files that people write: comments are allowed, unknown members are reported, and what doesn't fit
    /// is reported and left out.
    static JsonReader ForContent(std::string_view text);

    Token Peek();

    bool EnterObject();
    /// The next member's name; false at the end of the object. The name is good until the next call.
    bool NextMember(std::string_view& name);
    bool EnterList();
    bool NextElement();

    bool ReadBool(bool& value);
    bool ReadInteger(std::int64_t& value, std::int64_t lowest, std::int64_t highest);
    bool ReadUnsigned(std::uint64_t& value);
    bool ReadDecimal(double& value);
    bool ReadText(std::string& value);
    bool ReadNull();

    void Skip();
    /// Skips the value and answers its text.
    std::string_view SkipRaw();

    /// A place to come back to.
    struct Place {
        std::size_t position;
        int depth;
        bool first;
    };
    Place Here() const { return {m_Position, m_Depth, m_First}; }
    void GoTo(const Place& place);

    /// Notes that a value does not fit, at the place where it begins, and skips it when reading goes on.
    void Refuse(const std::string& reason);
    /// Notes a problem and goes on; only readers for content have those.
    void Report(const std::string& problem);
    void ReportUnknown(std::string_view what, std::string_view name, const std::vector<std::string>& known);
    /// Ends the reading.
    void Fail(const std::string& reason);

    /// Notes that this many bytes are about to be built; false once it is too much.
    bool Charge(std::size_t bytes);

    bool IsContent() const { return m_Content; }
    bool HasFailed() const { return m_Failed; }
    /// What was wrong, each with "line:column: ".
    const std::vector<std::string>& Problems() const { return m_Problems; }
    std::string Failure() const { return m_Problems.empty() ? std::string() : m_Problems.front(); }

    /// Nothing but white space is left.
    bool AtEnd();

    /// Finds what a reference in a template names; set by whoever reads templates.
    class References {
    public:
        virtual ~References() = default;
        virtual Tracked* Resolve(
            JsonReader& json, const std::string& text, bool (*fits)(Tracked&), std::string_view wanted) = 0;
    };
    References* references = nullptr;

private:
    bool Enter(Token wanted, const char* problem);
    bool Next(char closing); ///< false at the end of the object or list
    void SkipSpace();
    bool Expect(char letter);
    bool ReadWord(std::string_view word);
    bool ScanNumber(std::string_view& number, bool& whole);
    bool ScanText(std::string_view& raw, bool& plain);
    bool Unescape(std::string_view raw, std::string& value);
    std::string PlaceOf(std::size_t position) const;

    std::string_view m_Text;
    JsonLimits m_Limits;
    std::size_t m_Position = 0;
    std::size_t m_Memory = 0;
    int m_Depth = 0;
    bool m_First = false;
    bool m_Failed = false;
    bool m_Content = false;
    std::string m_Name; ///< of the current member, where it held escapes
    std::vector<std::string> m_Problems;
};

}
