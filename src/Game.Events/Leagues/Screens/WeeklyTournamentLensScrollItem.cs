using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Leagues;

/// <summary>A league in the row of all: as it is, locked after the player has dropped out of it, or still unknown.</summary>
public sealed class WeeklyTournamentLensScrollItem : LensScrollItem
{
    public const float Size = 250;

    [Wired] internal Image m_iconImage = null!;
    [Wired] internal Node m_lockedRoot = null!, m_unknownRoot = null!;

    /// <param name="icon">Null for one that was never reached.</param>
    public void Show(Sprite? icon, bool isLocked)
    {
        (m_iconImage.Sprite, m_iconImage.Color) = (icon, Color.White.WithAlpha(isLocked ? 0.45f : 1));
        (m_iconImage.Node.ActiveSelf, m_lockedRoot.ActiveSelf, m_unknownRoot.ActiveSelf) = (icon is not null, icon is not null && isLocked, icon is null);
    }
}
