# What "cmake --install" puts where. A program finds its data as it does in the build folder, in "data" beside its
# own folder: two links make that so.
include(GNUInstallDirs)
set(private lib/selvara)
set(data ${CMAKE_INSTALL_DATADIR}/selvara)
set(applications ${CMAKE_INSTALL_DATADIR}/applications)
set(icons ${CMAKE_INSTALL_DATADIR}/icons/hicolor/scalable/apps)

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
set(folders ${CMAKE_INSTALL_BINDIR} ${private}/bin ${data} ${applications} ${icons})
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
install(FILES member/window/pictures/Selvara.svg DESTINATION ${icons} RENAME selvara.svg)

add_test(NAME install COMMAND ${CMAKE_SOURCE_DIR}/cmake/install_test.sh ${CMAKE_BINARY_DIR})
