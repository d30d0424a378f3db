using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Features.DailyTasks;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Events.Thematic;

public sealed class ThematicsRemoteEventLevelsLoader(
    SignalBus signals, LevelsLoaderController loader, ThematicsEventController books, ThematicsEventLevelLoaderPathCreator paths)
    : BaseBookLevelsLoader(signals, loader, books, paths);

public sealed class ThematicsOpenLevels(ThematicsEventController books, ThematicsRemoteEventLevelsLoader loader) : IOpenLevels
{
    /// <summary>A book that runs, but was never opened, has none yet.</summary>
    public IEnumerable<BaseLevelData> GetOpenLevels() => books.IsAnyEventActive() && books.GetEventData() is not null ? loader.GetLevelsAhead() : [];
}

public sealed class ThematicsEventLevelLoaderPathCreator(
    ThematicsEventRemoteConfig config, ThematicsEventController books, LocalizationStorageModel localization)
    : BaseBookLevelLoaderPathCreator("ThematicEvents", "thematics", books, localization)
{
    protected override string RemoteFolder => config.LevelsLoaderUrl;
    protected override string Format => config.LevelFormat;
}
