using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>Listens, once for all enabled texts, to what concerns all of them.</summary>
static class TextBroadcasts
{
    static readonly Roster<GlyphoraBase> texts = new();
    static bool isListening;

    public static RosterHandle Add(GlyphoraBase text)
    {
        Listen();
        return texts.Add(text);
    }

    public static void Remove(ref RosterHandle handle) => texts.Remove(ref handle);

    static void Listen()
    {
        if (isListening) return;
        isListening = true;
        EmojiFont.DisableChanged += OnGlobalFontsChanged;
        SystemFont.Changed += OnGlobalFontsChanged;
        SystemFont.DisableChanged += OnGlobalFontsChanged;
        GpuAtlas<GlyphAtlas.GlyphEntry>.AnyAtlasContentLost += OnAtlasEntriesCleared;
        GlyphoraFont.Core.AnyAtlasEntriesCleared += OnAtlasEntriesCleared;
        GlyphoraSettings.Changed += OnSettingsChanged;
        UiScreen.Resized += OnScreenResized;
    }

    static void OnGlobalFontsChanged() => texts.Dispatch(static text => text.SetDirty(GlyphoraDirty.Font));
    static void OnAtlasEntriesCleared() => texts.Dispatch(static text => text.OnAtlasEntriesCleared());
    static void OnScreenResized() => texts.Dispatch(static text => text.OnScreenResized());

    static void OnSettingsChanged(in StateChange change)
    {
        if (GlyphoraSettings.Affects(change, GlyphoraSettings.Members.SystemFont)) SharedFontCache.InvalidateAll();
        texts.Dispatch(static (text, in change) => text.OnSettingsChanged(change), change);
    }
}
