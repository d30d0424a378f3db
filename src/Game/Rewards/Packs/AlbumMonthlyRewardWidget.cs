/*
 * Shows the pack of one calendar day, whose date Initialize stores for FindIcon, which the base
 * class calls at each refresh.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;

namespace Zarnock.Game.Rewards;

/// <summary>On the button of a day in the calendar.</summary>
public sealed class AlbumMonthlyRewardWidget : AlbumRewardWidget
{
    DateTime m_levelDate;

    [Inject(Optional = true)] IAlbumMonthlyRewardProvider? Rewards { get; set; }

    public void Initialize(DateTime levelDate)
    {
        // Stored first, because the refresh reads it through FindIcon.
        m_levelDate = levelDate;
        UpdateRewardView();
    }

    protected override Sprite? FindIcon() => Rewards?.GetAlbumRewardForMonthly(m_levelDate)?.GetPackIcon();
}
