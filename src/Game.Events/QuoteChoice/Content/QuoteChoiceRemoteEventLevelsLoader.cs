/*
 * Connects the downloaded bundle with the stored draw. The base class fetches the text and has
 * Read parse it; OnBundleChanged passes the themes to the provider. GetLevelData then looks up the
 * drawn theme, mood and length there.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>Fetches all sayings of the event, and finds the level on which the reels have stopped.</summary>
public sealed class QuoteChoiceRemoteEventLevelsLoader(
    SignalBus signals, LevelsLoaderController loader, QuoteChoiceLevelLoaderPathCreator paths, QuoteChoiceStorageModel storage,
    QuoteChoiceLifetimeController lifetime, QuoteChoiceEventBundleProvider bundles)
    : BundleLoader<List<QuoteChoiceEventBundle>>(signals, loader, paths, lifetime, BundleId, Read)
{
    /// <summary>
    /// Also the file name under which the baker writes the bundle.
    /// </summary>
    public const string BundleId = "quote_choice_bundle";

    public override ELevelMode LevelMode => ELevelMode.QuoteChoice;

    /// <summary>
    /// Null when nothing is drawn, the theme is not loaded, or it has no saying for that pair.
    /// </summary>
    public QuoteChoiceLevelData? GetLevelData() =>
        storage.CurrentLevelData is { IsEmpty: false } drawn ? bundles.GetBundle(drawn.BundleId)?.FindLevel(drawn.Mood, drawn.Length) : null;

    /// <summary>
    /// Waits for the bundle if need be. The result can still be null, for the reasons that hold for
    /// GetLevelData.
    /// </summary>
    public async Task<QuoteChoiceLevelData?> RequestLevelData(CancellationToken token)
    {
        if (!IsBundleLoaded()) await WaitForBundle(token);
        return GetLevelData();
    }

    /// <summary>
    /// An absent bundle becomes an empty list, so the provider never holds null.
    /// </summary>
    protected override void OnBundleChanged(List<QuoteChoiceEventBundle>? themes) => bundles.SetCurrentBundles(themes ?? []);

    /// <summary>The themes that have sayings.</summary>
    static List<QuoteChoiceEventBundle> Read(string json) => LevelsJson.NotEmpty(LevelsJson.Read<List<QuoteChoiceEventBundle>>(json).FindAll(theme => theme.Levels.Count > 0));
}
