/*
 * Ties the shared clean-up of books to the picture book: one cleaner is given the bundle paths,
 * the other the level records, storage and levels loader, and the closer takes both.
 */
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.Thematic;

public sealed class ThematicsEventDirectoryCleaner(ThematicsEventBundleLoaderProvider provider) : BaseBookDirectoryCleaner(provider);

public sealed class ThematicsEventLevelSaveCleaner(
    LevelRecords levelRecords, ThematicsEventStorageModel storage, ThematicsRemoteEventLevelsLoader levels)
    : BaseBookLevelSaveCleaner(levelRecords, storage, levels);

/// <summary>
/// Both the finish behaviour and the finish panel close a book through this.
/// </summary>
public sealed class ThematicsEventCloser(ThematicsEventDirectoryCleaner directoryCleaner, ThematicsEventLevelSaveCleaner saveCleaner)
    : BaseBookCloser(directoryCleaner, saveCleaner);
