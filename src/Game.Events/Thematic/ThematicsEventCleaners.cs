using Zarnock.Game.Events.Shared;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.Thematic;

public sealed class ThematicsEventDirectoryCleaner(ThematicsEventBundleLoaderProvider provider) : BaseBookDirectoryCleaner(provider);

public sealed class ThematicsEventLevelSaveCleaner(
    SaveLevelsController saveLevels, ThematicsEventStorageModel storage, ThematicsRemoteEventLevelsLoader levels)
    : BaseBookLevelSaveCleaner(saveLevels, storage, levels);

public sealed class ThematicsEventCloser(ThematicsEventDirectoryCleaner directoryCleaner, ThematicsEventLevelSaveCleaner saveCleaner)
    : BaseBookCloser(directoryCleaner, saveCleaner);
