# What "cmake --install" puts where. A program finds its data as it does in the build folder, in "data" beside its
# own folder: two links make that so.
include(GNUInstallDirs)
set(private lib/selvara)
set(data ${CMAKE_INSTALL_DATADIR}/selvara)
set(applications ${CMAKE_INSTALL_DATADIR}/applications)
set(icons ${CMAKE_INSTALL_DATADIR}/icons/hicolor/scalable/apps)
set(file_types ${CMAKE_INSTALL_DATADIR}/mime/packages)
set(documents ${CMAKE_INSTALL_DATADIR}/doc/selvara)

# install_link(<link> <target>), both below the prefix
function(install_link link target)
    cmake_path(GET link PARENT_PATH folder)
    cmake_path(RELATIVE_PATH target BASE_DIRECTORY ${folder})
    set(made ${CMAKE_BINARY_DIR}/links/${link})
    cmake_path(GET made PARENT_PATH place)
    file(MAKE_DIRECTORY ${place})
    file(CREATE_LINK ${target} ${made} SYMBOLIC)
    install(FILES ${made} DESTINATION ${folder})
endfunction()

# The folders that are missing are open to all users, whatever umask root has.
set(folders ${CMAKE_INSTALL_BINDIR} ${private}/bin ${data} ${applications} ${icons} ${file_types} ${documents})
install(CODE "set(folders ${folders})")
install(CODE [[
    foreach(folder IN LISTS folders)
        set(folder "$ENV{DESTDIR}${CMAKE_INSTALL_PREFIX}/${folder}")
        set(missing)
        while(folder AND NOT EXISTS "${folder}")
            list(APPEND missing "${folder}")
            cmake_path(GET folder PARENT_PATH folder)
        endwhile()
        if(missing)
            file(MAKE_DIRECTORY ${missing})
            file(CHMOD ${missing} DIRECTORY_PERMISSIONS
                OWNER_READ OWNER_WRITE OWNER_EXECUTE GROUP_READ GROUP_EXECUTE WORLD_READ WORLD_EXECUTE)
        endif()
    endforeach()
]])

install(TARGETS Selvara Trelvapi DESTINATION ${private}/bin)
install(FILES "${CMAKE_RUNTIME_OUTPUT_DIRECTORY}/Selvara EULA.pdf" DESTINATION ${private}/bin)
install(DIRECTORY ${CMAKE_BINARY_DIR}/data/ DESTINATION ${data})
install_link(${CMAKE_INSTALL_BINDIR}/Selvara ${private}/bin/Selvara)
install_link(${private}/data ${data})

install(FILES data/selvara.desktop DESTINATION ${applications})
install(FILES data/selvara.xml DESTINATION ${file_types})
install(FILES member/window/pictures/Selvara.svg DESTINATION ${icons} RENAME selvara.svg)
install(FILES data/copyright DESTINATION ${documents})

# "cpack --preset release" makes a Debian package of it.
set(CPACK_PROJECT_CONFIG_FILE ${CMAKE_SOURCE_DIR}/cmake/PackageVersion.cmake)
set(CPACK_BUILD_FOLDER ${CMAKE_BINARY_DIR})
set(CPACK_PACKAGE_NAME selvara)
set(CPACK_PACKAGE_CONTACT Vostrel)
set(CPACK_PACKAGE_DESCRIPTION_SUMMARY "Sizes engineered-wood joists, beams, headers and open-web trusses")
set(CPACK_PACKAGE_DESCRIPTION "A designer describes a member. Selvara analyzes it under the load
combinations of the building code, finds the products that work, rates the
floor and prints the sheet that an engineer signs.")
set(CPACK_DEBIAN_PACKAGE_SECTION science)
set(CPACK_STRIP_FILES ON)
set(CPACK_DEBIAN_FILE_NAME DEB-DEFAULT)
set(CPACK_DEBIAN_PACKAGE_SHLIBDEPS ON)
set(CPACK_DEBIAN_PACKAGE_DEPENDS "qt6-qpa-plugins, fonts-liberation")
include(CPack)

add_test(NAME install COMMAND ${CMAKE_SOURCE_DIR}/cmake/install_test.sh ${CMAKE_BINARY_DIR})
add_test(NAME package COMMAND ${CMAKE_SOURCE_DIR}/cmake/package_test.sh ${CMAKE_BINARY_DIR})
