using R3;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Popups;

/// <summary>Whether popups follow each other in the menu just now.</summary>
public sealed class PopupStackProvider
{
    public ReactiveProperty<bool> IsPopupsShowInProgress { get; } = new();

    /// <summary>A popup has come between the player and something else: until the next visit to the menu, none comes unasked.</summary>
    public bool HasDisturbed { get; set; }
}

/// <summary>
/// Shows the popups of all features in the menu, one after another: few at a time, the most important first, and not too often. One that the
/// player leaves in order to play ends the run; what was not shown, or had no room between two levels, waits for the next.
/// </summary>
public sealed class PopupStackManager(
    PopupStackConfig config, PopupStuckStorageModel storage, PopupStackProvider provider, UIManager uiManager, IPopupHold[] holds,
    IPopupsQueueModule popupsQueue, IPopupAllowance allowance, GameTime time)
{
    // What waits for a run, in the order in which it came.
    readonly List<PopupStackData> m_currentPopupsList = [];
    // What this run still shows; the first is on the screen.
    readonly List<PopupStackData> m_popupsToShowQueue = [];
    string m_currentPopupGUID = "";

    public bool IsPopupShowing { get; private set; }

    /// <summary>Whether something waits that may not wait for long.</summary>
    public bool IsStackHasForcePopups => m_currentPopupsList.Exists(popup => popup.IgnoreCooldown);

    /// <summary>The player waits for this panel, or looks at it.</summary>
    public bool IsAsked(string panelId) => m_popupsToShowQueue.Concat(m_currentPopupsList).Any(popup => popup.IsAsked && popup.PanelGuid == panelId);

    /// <summary>Adds a popup, unless its panel is waiting already.</summary>
    public void AddPopupToStack(PopupStackData popup)
    {
        if (Find(m_currentPopupsList, popup.PanelGuid) is null && Find(m_popupsToShowQueue, popup.PanelGuid) is null) m_currentPopupsList.Add(popup);
    }

    public void RemovePopupFromStack(string panelId)
    {
        // The next one may still wait for an offer to be closed.
        if ((Find(m_currentPopupsList, panelId) ?? Find(m_popupsToShowQueue, panelId)) is not { } popup) return;
        if (panelId != m_currentPopupGUID || uiManager.TryGetPanel(panelId) is null) m_popupsToShowQueue.Remove(popup);
        m_currentPopupsList.Remove(popup);
    }

    /// <summary>Shows a popup as soon as nothing more important is in front of it.</summary>
    /// <param name="isAsked">The player has asked for it. One that comes by itself must be seen before it can be answered.</param>
    public void ForceShowPopup(PopupStackData popup, bool isAsked = true)
    {
        if (popup.PanelGuid == m_currentPopupGUID) return;
        popup.NeedsNoRoom = true;
        if (Find(m_currentPopupsList, popup.PanelGuid) is { } known)
        {
            (known.PanelData, known.IgnoreCooldown, known.IgnorePriority, known.IgnoreSizeLimit, known.NeedsNoRoom) =
                (popup.PanelData, popup.IgnoreCooldown, popup.IgnorePriority, popup.IgnoreSizeLimit, true);
            popup = known;
        }
        else
        {
            m_currentPopupsList.Add(popup);
        }
        popup.IsAsked |= isAsked;

        if (IsPopupShowing) InsertPopupToQueue(popup);
        else if (!holds.Any(hold => hold.IsHolding)) Begin(popup);
        else BeginLater(popup).Forget();
    }

    /// <summary>Shows what is due. Ends when the run does.</summary>
    public Task ShowPopups()
    {
        foreach (var popup in GetPopupsToShow())
            if (Find(m_popupsToShowQueue, popup.PanelGuid) is null) m_popupsToShowQueue.Add(popup);
        return IsPopupShowing || m_popupsToShowQueue.Count == 0 ? Task.CompletedTask : Run();
    }

    /// <summary>Chooses anew what a run still shows.</summary>
    public void UpdatePopupsStack()
    {
        if (GetPopupsToShow() is not { Count: > 0 } popups) return;
        m_popupsToShowQueue.RemoveAll(popup => popup.PanelGuid != m_currentPopupGUID);
        m_popupsToShowQueue.AddRange(popups);
    }

    /// <summary>Ends the run after the popup that is on the screen.</summary>
    public void CancelShowingPopups(bool resetCooldown, bool closeCurrentPopup)
    {
        if (closeCurrentPopup && m_currentPopupGUID != "") uiManager.HidePanel(m_currentPopupGUID);
        m_popupsToShowQueue.Clear();
        if (resetCooldown) ResetStackCooldown();
    }

    /// <summary>Begins the time without popups.</summary>
    public void ResetStackCooldown() => SetShowTime(time.UtcNow);

    /// <summary>Ends the time without popups.</summary>
    public void CancelStackCooldown() => SetShowTime(default);

    void Begin(PopupStackData popup)
    {
        if (!m_popupsToShowQueue.Contains(popup)) m_popupsToShowQueue.Add(popup);
        if (!IsPopupShowing) Run().Forget();
    }

    async Task BeginLater(PopupStackData popup)
    {
        await Wait.Until(() => !holds.Any(hold => hold.IsHolding));
        if (m_currentPopupsList.Contains(popup)) Begin(popup);
    }

    async Task Run()
    {
        IsPopupShowing = provider.IsPopupsShowInProgress.Value = true;
        var action = EStackablePanelCloseAction.Close;
        while (action == EStackablePanelCloseAction.Close && m_popupsToShowQueue.Find(MayCome) is { } popup)
        {
            m_currentPopupsList.Remove(popup);
            allowance.Spend();
            action = await ShowPanel(popup);
            m_popupsToShowQueue.Remove(popup);
        }
        m_popupsToShowQueue.Clear();
        IsPopupShowing = false;
        ResetStackCooldown();
        provider.IsPopupsShowInProgress.Value = false;
    }

    /// <summary>Ends when the player closes the popup. One that is closed by anybody else, or can't be shown, counts as closed, too.</summary>
    async Task<EStackablePanelCloseAction> ShowPanel(PopupStackData popup)
    {
        m_currentPopupGUID = popup.PanelGuid;
        // Offers come first. And whoever showed it before showed it with other data.
        uiManager.HidePanel(popup.PanelGuid);
        await Wait.Until(() => !popupsQueue.HasActivePopups.CurrentValue && uiManager.TryGetPanel(popup.PanelGuid) is null);

        EStackablePanelCloseAction? action = null;
        // The run may have been called off meanwhile.
        var panel = !m_popupsToShowQueue.Contains(popup) ? null : await uiManager.ShowPopup(popup.PanelGuid, popup.PanelData,
            loaded =>
            {
                (loaded as IStackablePanel)?.InitData(new StackablePanelData { OnPanelClosed = closed => action = closed });
                if (!popup.IsAsked) ArrivalGuard.PutOver(loaded.Node, provider);
            });
        if (panel is IStackablePanel) await Wait.Until(() => action is not null || panel.IsDestroyed);
        m_currentPopupGUID = "";
        return action ?? EStackablePanelCloseAction.Close;
    }

    List<PopupStackData> GetPopupsToShow()
    {
        var isCooledDown = (time.UtcNow - storage.Data.LastPopupsShowTime).TotalSeconds >= config.PopupStackCooldown;
        var popups = m_currentPopupsList.FindAll(HasRoom);
        var due = popups.Where(popup => popup.IgnoreCooldown).Concat(popups.Where(popup => !popup.IgnoreCooldown && isCooledDown))
            .OrderByDescending(popup => popup.IgnoreSizeLimit).ThenByDescending(popup => popup.IgnorePriority).ThenByDescending(popup => popup.Priority).ToList();
        return [.. due.Take(Math.Max(config.PopupStackCount, due.Count(popup => popup.IgnoreSizeLimit)))];
    }

    bool MayCome(PopupStackData popup) => popup.IsAsked || !provider.HasDisturbed && HasRoom(popup);

    bool HasRoom(PopupStackData popup) => popup.NeedsNoRoom || allowance.HasRoom;

    /// <summary>Before the first that is less important, else right behind the one on the screen.</summary>
    void InsertPopupToQueue(PopupStackData popup)
    {
        if (m_popupsToShowQueue.Contains(popup)) return;
        var first = m_popupsToShowQueue.Count > 0 && m_popupsToShowQueue[0].PanelGuid == m_currentPopupGUID ? 1 : 0;
        var place = m_popupsToShowQueue.FindIndex(first, other => (!popup.IgnorePriority || other.IgnorePriority) && other.Priority < popup.Priority);
        m_popupsToShowQueue.Insert(place < 0 ? first : place, popup);
    }

    void SetShowTime(DateTime showTime)
    {
        storage.Data.LastPopupsShowTime = showTime;
        storage.Save();
    }

    static PopupStackData? Find(List<PopupStackData> popups, string panelId) => popups.Find(popup => popup.PanelGuid == panelId);
}
