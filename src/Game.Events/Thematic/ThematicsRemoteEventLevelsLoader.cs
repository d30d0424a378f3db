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
    public IEnumerable<BaseLevelData> GetOpenLevels() => books.IsAnyEventActive() ? loader.GetLevelsAhead() : [];
}

public sealed class ThematicsEventLevelLoaderPathCreator(
    ThematicsEventRemoteConfig config, ThematicsEventController books, LocalizationStorageModel localization)
    : BaseBookLevelLoaderPathCreator("ThematicEvents", "thematics", books, localization)
{
    protected override string RemoteFolder => config.LevelsLoaderUrl;
    protected override string Format => config.LevelFormat;
}
