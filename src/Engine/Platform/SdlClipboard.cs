/*
 * Puts the game's data on the system clipboard and reads what lies there, both through SDL. Set
 * gives SDL only type names, two callbacks and a handle to a Contents. The bytes are made when SDL
 * first calls Provide for a type, and freed when it calls Release. Reading asks SDL each time and
 * doesn't look at m_contents, which only tells whether the last copy made here still stands.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Zarnock.Engine.Platform;

/// <summary>The machine's clipboard.</summary>
sealed unsafe class SdlClipboard : IClipboard
{
    // Programs on X11 ask for text by these names, too.
    static readonly string[] s_textTypes = OperatingSystem.IsLinux()
        ? [ClipboardOffer.PlainText, "text/plain;charset=utf-8", "UTF8_STRING", "TEXT", "STRING"]
        : [ClipboardOffer.PlainText, "text/plain;charset=utf-8"];

    /// <summary>
    /// Not set to null when something else is copied: Release marks the object as replaced, and
    /// IsOurs looks at that mark.
    /// </summary>
    Contents? m_contents;

    public bool IsOurs => m_contents is { IsReplaced: false };

    public IReadOnlyList<string> Types
    {
        get
        {
            nuint count;
            var types = SDL_GetClipboardMimeTypes(&count);
            if (types is null) return [];
            var result = new string[(int)count];
            // The names become .NET strings before the one SDL_free that releases the whole list.
            for (var i = 0; i < result.Length; i++) result[i] = Marshal.PtrToStringUTF8((nint)types[i]) ?? "";
            SDL_free((nint)types);
            return result;
        }
    }

    public string MarkedText => OperatingSystem.IsLinux() ? SDL_GetPrimarySelectionText() ?? "" : "";

    public bool Has(string type) => TypesFor(type).Any(t => SDL_HasClipboardData(t));

    /// <summary>
    /// Tries the names of the type in order and returns a copy of the first data found, or null
    /// when there is none.
    /// </summary>
    public byte[]? Get(string type)
    {
        foreach (var name in TypesFor(type))
        {
            nuint size;
            var data = SDL_GetClipboardData(name, &size);
            if (data == 0) continue;
            var bytes = new ReadOnlySpan<byte>((void*)data, checked((int)size)).ToArray();
            SDL_free(data);
            return bytes;
        }
        return null;
    }

    public bool Set(params IReadOnlyList<ClipboardOffer> offers)
    {
        var contents = new Contents();
        // Where two offers share a name, the first wins. Each name has its own Lazy, so plain text
        // asked for under two names is made twice.
        foreach (var offer in offers)
            foreach (var type in TypesFor(offer.Type)) contents.Offers.TryAdd(type, new Lazy<nint>(() => contents.Allocate(offer)));
        // Only native code will hold the contents, so this handle keeps the collector away from
        // them until Release.
        var handle = GCHandle.Alloc(contents);
        // Replacing the old contents releases them first, so the new ones count only afterwards.
        if (SDL_SetClipboardData(&Provide, &Release, GCHandle.ToIntPtr(handle), [.. contents.Offers.Keys]))
        {
            m_contents = contents;
            return true;
        }
        handle.Free();
        Log.Warning($"Nothing was copied: {SDL_GetError()}");
        return false;
    }

    public void Clear() => SDL_ClearClipboardData();

    /// <summary>On Windows the library knows only one text: under every type that begins like this, HTML too, it takes and gives the plain one.</summary>
    static string[] TypesFor(string type) =>
        type == ClipboardOffer.PlainText ? s_textTypes : OperatingSystem.IsWindows() && type.StartsWith("text/", StringComparison.Ordinal) ? [] : [type];

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static nint Provide(nint userdata, byte* type, nuint* size)
    {
        *size = 0;
        try
        {
            var contents = (Contents)GCHandle.FromIntPtr(userdata).Target!;
            if (type is null || Marshal.PtrToStringUTF8((nint)type) is not { } name || !contents.Offers.TryGetValue(name, out var data)) return 0;
            // Has to come before the size is looked up: the first access runs Allocate, which
            // enters the size.
            var bytes = data.Value;
            *size = contents.Sizes[bytes];
            return bytes;
        }
        catch (Exception e)
        {
            // The caller is not .NET code: nothing may fly out of here.
            Log.Exception(e);
            return 0;
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Release(nint userdata)
    {
        // The contents are reached through the handle, so it goes last.
        var handle = GCHandle.FromIntPtr(userdata);
        ((Contents)handle.Target!).Free();
        handle.Free();
    }

    /// <summary>What was copied, each type made once and kept until something else is copied.</summary>
    sealed class Contents
    {
        public Dictionary<string, Lazy<nint>> Offers { get; } = [];
        public Dictionary<nint, nuint> Sizes { get; } = [];
        public bool IsReplaced { get; private set; }

        public nint Allocate(ClipboardOffer offer)
        {
            var bytes = offer.Make();
            // At least one byte, so that empty data still has an address of its own, under which
            // its size of 0 is kept.
            var memory = (nint)NativeMemory.Alloc((nuint)Math.Max(1, bytes.Length));
            bytes.CopyTo(new Span<byte>((void*)memory, bytes.Length));
            Sizes[memory] = (nuint)bytes.Length;
            return memory;
        }

        public void Free()
        {
            IsReplaced = true;
            // Offers that nobody asked for have no entry here, and no memory to free.
            foreach (var memory in Sizes.Keys) NativeMemory.Free((void*)memory);
            Sizes.Clear();
        }
    }
}
