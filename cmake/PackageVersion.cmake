# CPack reads this when it makes a package. The date of the product data, as they were built, ends the version, so that
# a correction replaces what is installed.
file(STRINGS ${CPACK_OFFERED_PRODUCTS} date REGEX "^0,")
string(REGEX REPLACE "[^0-9]|^0," "" date "${date}")
string(APPEND CPACK_PACKAGE_VERSION .${date})
