#pragma once
#include <string>

/// A certificate for 127.0.0.1 that nobody vouches for, and its key; made anew for each run.
struct Certificate {
    std::string certificate; ///< PEM
    std::string privateKey;  ///< PEM
};
Certificate MakeCertificate();
