/*
 * Lets a tester line up test popups and watch how the offers queue ranks and drops them.
 * AddPopupToStack stores an entry under the chosen trigger type; when a signal of that type is
 * fired, OnPopupTrigger adds the stored entries to it, and PopupsQueueModule then reads them from
 * the signal.
 */
using System.ComponentModel;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Popups;

public enum DebugPopupType
{
    Default = 0,
    Alternative = 1,
}

/// <summary>Offers empty popups at the next moment of a kind, to see in which order they come and which are dropped.</summary>
public sealed class PopupsModuleDebug
{
    const string Group = "Offers Stack";

    readonly Dictionary<PopupTriggerType, List<PopupInfo>> m_popupsToAdd = [];

    public PopupsModuleDebug(SignalBus signalBus) => signalBus.Subscribe<PopupTriggerSignal>(OnPopupTrigger);

    [Category(Group), Sort(0)] public PopupCategoryType PopupCategory { get; set; }
    [Category(Group), Sort(1)] public PopupTriggerType TriggerType { get; set; }
    [Category(Group), Sort(2)] public DebugPopupType DebugPopupVariant { get; set; }
    /// <summary>
    /// At 100, which is PopupInfo.Always, a popup passes the allowance, capacity and cooldown
    /// checks of the queue; at 80 it is subject to them.
    /// </summary>
    [Category(Group), Sort(3)] public int Priority { get; set; } = 80;

    [Category(Group), Sort(4)]
    public void AddPopupToStack()
    {
        var panelId = DebugPopupVariant switch
        {
            DebugPopupType.Default => UIPanelsGuidUtils.GetGuidByPanelType<DebugStackablePanel>(),
            DebugPopupType.Alternative => UIPanelsGuidUtils.GetGuidByPanelType<DebugAlternativeStackablePanel>(),
            _ => throw new ArgumentOutOfRangeException(nameof(DebugPopupVariant)),
        };
        m_popupsToAdd.TryAdd(TriggerType, []);
        // Repeated entries are kept: with a capacity of 1, two of one category at priority 80 give
        // at most one popup, and the other is dropped when the run ends.
        m_popupsToAdd[TriggerType].Add(new(PopupCategory, Priority, panelId));
    }

    void OnPopupTrigger(PopupTriggerSignal signal)
    {
        // Taking the list out of the dictionary makes each entry count for one signal only.
        if (m_popupsToAdd.Remove(signal.TriggerType, out var popups)) popups.ForEach(signal.AddPopupInfo);
    }
}

public class DebugStackablePanel : StackablePanel
{
    [Wired] internal Button m_closeButton = null!;

    protected override void OnAwake() => m_closeButton.Clicked += () => OnClosePanel(EStackablePanelCloseAction.Close);
}

/// <summary>
/// Needs its own type, because the panel id is looked up by type.
/// </summary>
public sealed class DebugAlternativeStackablePanel : DebugStackablePanel;

sealed class DebugStackablePanelTemplate : Template<DebugStackablePanel>
{
    protected override Node Build(DebugStackablePanel panel) =>
        Kit.BadgePopup(panel, Kit.Badge("flag", Kit.Teal), Kit.Title("Test popup"), Kit.MainButton("consent.continue", out panel.m_closeButton));
}

sealed class DebugAlternativeStackablePanelTemplate : Template<DebugAlternativeStackablePanel>
{
    protected override Node Build(DebugAlternativeStackablePanel panel) =>
        Kit.BadgePopup(panel, Kit.Badge("flag", Kit.Plum), Kit.Title("Other test popup"), Kit.MainButton("consent.continue", out panel.m_closeButton));
}
