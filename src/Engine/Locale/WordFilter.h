#pragma once
#include <string_view>

namespace Engine {

/// Finds words in names and messages that a family should not have to read. The words are content: the files
/// in content/words, read at the first use. It sees through letter case, accents, digits and signs in the
/// place of letters, stretched letters and letters set apart, and leaves harmless words alone that happen to
/// hold a bad one.
namespace WordFilter {

bool HasBadWord(std::string_view text);

/// Uses these words instead of the files'. One a line: "word" stands for that word alone, "word*" for all
/// that begin with it, "*word*" for all that hold it; "#" begins a comment.
void SetWords(std::string_view words);

/// Forgets the words; the next use reads the files anew.
void Reload();

}

}
