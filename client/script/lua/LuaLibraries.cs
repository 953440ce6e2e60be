using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using KZ;

namespace Scripting;

/// <summary>
/// Opens native libraries with global symbols, which the runtime's own loader doesn't do. C modules need that to find Lua's functions.
/// </summary>
static class LuaLibraries
{
    const string Libc = "libc.so.6";

    [Lasting("The library is loaded once in a process")]
    static nint s_lua;

    // A module initializer, because the runtime may resolve the library as soon as it compiles a method that calls into it.
    [ModuleInitializer, SuppressMessage("Usage", "CA2255", Justification = "Opens nothing yet")]
    internal static void TakeOverLoading() => NativeLibrary.SetDllImportResolver(typeof(LuaApi).Assembly, static (name, _, _) =>
    {
        if (name != LuaApi.Library) return 0;
        if (s_lua == 0) s_lua = OpenWithRoom(name);
        return s_lua;
    });

    public static nint Open(string name)
    {
        const int now = 2, global = 0x100;
        var handle = dlopen(name, now | global);
        if (handle == 0) throw new DllNotFoundException($"{name} can't be opened; client/script/debian.txt names the packages");
        return handle;
    }

    /// <summary>
    /// Loads the library next to free address space. LuaJIT puts its machine code within a gigabyte of its library, and one time in ten
    /// the library would land in a gap between the runtime's huge reservations, where nothing is free. The system maps from high
    /// addresses down, so this reserves a free gigabyte and fills the gaps above it during the load.
    /// </summary>
    static nint OpenWithRoom(string name)
    {
        const int noAccess = 0, privateAnonymous = 0x22, mostPlugs = 1000;
        List<(nint Address, nint Size)> held = [];
        var room = Hold(1 << 30);
        foreach (var size in (nint[])[16 << 20, 256 << 10])
            while (room > 0 && held.Count < mostPlugs && Hold(size) > room) { }
        try { return Open(name); }
        finally { held.ForEach(block => munmap(block.Address, block.Size)); }

        nint Hold(nint size)
        {
            var address = mmap(0, size, noAccess, privateAnonymous, -1, 0);
            if (address > 0) held.Add((address, size));
            return address;
        }
    }

    [DllImport(Libc)] static extern nint dlopen([MarshalAs(UnmanagedType.LPUTF8Str)] string name, int flags);
    [DllImport(Libc)] static extern nint mmap(nint address, nint size, int protection, int flags, int file, nint offset);
    [DllImport(Libc)] static extern int munmap(nint address, nint size);
}
