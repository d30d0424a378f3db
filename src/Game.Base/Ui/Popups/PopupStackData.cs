using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Popups;

/// <summary>A popup that waits for its turn in the menu. Two with the same panel are the same popup.</summary>
public sealed class PopupStackData
{
    /// <summary>The higher, the earlier.</summary>
    public int Priority { get; set; }

    /// <summary>May be shown soon after others.</summary>
    public bool IgnoreCooldown { get; set; }

    /// <summary>Comes before all that are ranked by their priority.</summary>
    public bool IgnorePriority { get; set; }

    /// <summary>Comes first, however many are shown already.</summary>
    public bool IgnoreSizeLimit { get; set; }

    /// <summary>Comes however much has come since the last level: the player has asked for it or earned it, or would never hear of it again.</summary>
    public bool NeedsNoRoom { get; set; }

    /// <summary>The player waits for it.</summary>
    internal bool IsAsked { get; set; }

    public string PanelGuid { get; set; } = "";
    public UIPanelData? PanelData { get; set; }
}
