using Zarnock.Game.App;

namespace Zarnock.Game.Events.Albums;

public static class AlbumModuleConstants
{
    public const string EventName = "Album";
    public const int StartPopupPriority = 50;

    /// <summary>The next album waits for this one's goodbye, which therefore comes before all else.</summary>
    public const int FinishPopupPriority = 96;

    /// <summary>A card with so many stars shines.</summary>
    public const int SpecialCardStarsCount = 5;

    /// <summary>By their rarities, from 1.</summary>
    public static IReadOnlyList<string> PackLabels => ["Common", "Uncommon", "Rare", "Epic", "Legendary"];
}

static class AlbumLogger
{
    public static void SendCrashlytics(string message) => ProjectDebug.SendCrashlytics($"[AlbumModule]: {message}");
}
