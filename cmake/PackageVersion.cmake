# CPack reads this when it makes a package. What goes into it is built first, as the old values still lie there after a
# refusal.
execute_process(
    COMMAND ${CMAKE_COMMAND} --build ${CPACK_BUILD_FOLDER} --target Selvara Trelvapi installed_data licence
    RESULT_VARIABLE failed)
if(failed)
    message(FATAL_ERROR "The build failed, so there is no package.")
endif()

# The date of the product data ends the version, so that a correction replaces what is installed.
file(STRINGS ${CPACK_OFFERED_PRODUCTS} date REGEX "^0,")
string(REGEX REPLACE "[^0-9]|^0," "" date "${date}")
load_cache(${CPACK_BUILD_FOLDER} READ_WITH_PREFIX "" CMAKE_PROJECT_VERSION)  # the build may have raised it
set(CPACK_PACKAGE_VERSION ${CMAKE_PROJECT_VERSION}.${date})
