/*
 * Builds a self-signed certificate with a fresh key and returns both as PEM text, so that the
 * tests can run a TLS server on this machine.
 */
#include "Engine/Net/Certificate.h"
#include <openssl/pem.h>
#include <openssl/x509v3.h>

namespace {

template <class Write>
std::string ToPem(Write write) {
    // The text belongs to the BIO, so it is copied before the BIO is freed.
    BIO* const memory = BIO_new(BIO_s_mem());
    write(memory);
    char* text = nullptr;
    const long size = BIO_get_mem_data(memory, &text);
    std::string pem(text, static_cast<std::size_t>(size));
    BIO_free(memory);
    return pem;
}

}

Certificate MakeCertificate() {
    EVP_PKEY* const key = EVP_EC_gen("P-256");
    X509* const certificate = X509_new();
    // Versions count from zero: 2 means X.509 v3, which extensions need.
    X509_set_version(certificate, 2);
    ASN1_INTEGER_set(X509_get_serialNumber(certificate), 1);
    // Valid from an hour ago to an hour ahead.
    X509_gmtime_adj(X509_getm_notBefore(certificate), -3600);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
    X509_NAME* const name = X509_get_subject_name(certificate);
    X509_NAME_add_entry_by_txt(
        name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("Test"), -1, -1, 0);
    X509_set_issuer_name(certificate, name);
    X509_set_pubkey(certificate, key);
    // Clients compare the address they connect to with this entry, not with the name above.
    X509_EXTENSION* const address =
        X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "IP:127.0.0.1");
    X509_add_ext(certificate, address, -1);
    X509_EXTENSION_free(address);
    // The signature covers all the fields, so it comes last.
    X509_sign(certificate, key, EVP_sha256());

    const Certificate result{
        ToPem([&](BIO* memory) { PEM_write_bio_X509(memory, certificate); }), ToPem([&](BIO* memory) {
            PEM_write_bio_PrivateKey(memory, key, nullptr, nullptr, 0, nullptr, nullptr);
        })};
    X509_free(certificate);
    EVP_PKEY_free(key);
    return result;
}
