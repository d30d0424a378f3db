using Zarnock.Engine;

namespace Zarnock.Game.Events;

/// <summary>Knows the days of the calendar that bring a pack of cards.</summary>
[Unfinished("there is no album yet: nothing answers, and the calendar's buttons have no widget for its packs")]
public interface IAlbumMonthlyRewardProvider
{
    bool IsMonthlyRewardAvailable(DateTime levelDate);
}
