using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;

namespace Halvane;

/// <summary>What the text package sets up when the program starts.</summary>
public static class GlyphoraStart
{
    public static IReadOnlyList<StartHook> Hooks { get; } =
    [
        new(StartStage.CodeLoaded, ReadFromContent),
        new(StartStage.CodeLoaded, ListenForLowMemory),
        new(StartStage.BeforeFirstScene, GlyphoraSettings.PushSettingsToRuntime),
        new(StartStage.BeforeFirstScene, NativeInputStart.Run),
        new(StartStage.BeforeFirstScene, EmbeddedFontCatalog.InitializeBeforeScenes),
        new(StartStage.BeforeFirstScene, () => FontFileCache.RemoveOldSnapshots(GameHost.Current.Time.UtcNow)),
    ];

    /// <summary>Teaches the content to read fonts and dictionaries. Tools that bake content need only this.</summary>
    public static void ReadFromContent()
    {
        AssetReaders.Add<GlyphoraFont>("font", (entry, content) =>
        {
            var file = FontPacker.ReadAsset(content);
            return () => GlyphoraFont.Read(entry.Address, file);
        });
        AssetReaders.Add<GlyphoraFontPayload>("fontpayload", (_, content) =>
        {
            var payload = GlyphoraFontPayload.Read(content);
            return () => payload;
        });
        // A dictionary bears the name of its script.
        AssetReaders.Add("words", entry => new WordSegmentationDictionary(Enum.Parse<UnicodeScript>(entry.Address), entry.FilePath) { Name = entry.Address });
    }

    static void ListenForLowMemory()
    {
        GameHost.Current.LowMemory.Add(GlyphoraFontProvider.TrimUnusedVariations);
        GameHost.Current.LowMemory.Add(SystemFont.TrimUnused);
        GameHost.Current.LowMemory.Add(EmojiFont.TrimUnused);
    }
}
