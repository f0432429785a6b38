#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

/// What is wrong in the content, with its place. Everybody reports and goes on, so that one run finds it all.
class Problems {
public:
    void Add(const std::filesystem::path& file, int line, std::string_view problem) {
        m_Lines.push_back(file.generic_string() + (line > 0 ? ":" + std::to_string(line) : "") + ": " +
            std::string(problem));
    }
    const std::vector<std::string>& Lines() const { return m_Lines; }

private:
    std::vector<std::string> m_Lines;
};

/// "; did you mean Career?", or nothing where no name comes close.
std::string DidYouMean(std::string_view name, const std::vector<std::string>& names);
