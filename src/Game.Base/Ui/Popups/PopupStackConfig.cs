using Zarnock.Game.App;

namespace Zarnock.Game.Ui.Popups;

public sealed class PopupStackConfig : RemoteConfig
{
    /// <summary>How many popups follow each other at most.</summary>
    [RemoteIntFieldGrowthbook("popup_stuck_count")] int m_popupStackCount = 2;
    /// <summary>Seconds after the last of them before there are others.</summary>
    [RemoteIntFieldGrowthbook("popup_stuck_cooldown")] int m_popupStackCooldown = 30;

    public int PopupStackCount => m_popupStackCount;
    public int PopupStackCooldown => m_popupStackCooldown;
}
