/*
 * Fires one rocket at each target cell and then closes itself. ShowPanel starts Launch without
 * waiting for it; Launch keeps input blocked while StartFireworks brings the first target into
 * view, sends the rockets, waits for them and moves the selection. The waits hang on the field's
 * DestroyToken, so they end when the field is destroyed.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Play;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events;

/// <summary>
/// The list must hold at least one cell, because the first target decides where the field scrolls
/// and where the selection goes on.
/// </summary>
public sealed class FireworksBoosterPanelData(IReadOnlyList<CellController> targets, BaseFieldController fieldController) : UIPanelData
{
    /// <summary>In the order of their rockets.</summary>
    public IReadOnlyList<CellController> Targets => targets;
    public BaseFieldController FieldController => fieldController;
}

/// <summary>Sends the rockets up from behind the keys. Nothing can be touched until the last has arrived.</summary>
public sealed class FireworksBoosterPanel : UiPanelAnimated<FireworksBoosterPanelData>
{
    [Wired] internal Node m_startPoint = null!;
    internal float m_firstFireworkStartDelay = 0.2f, m_delayBetweenFireworks = 0.2f;

    [Inject] IRaycastBlockerService Blocker { get; set; } = null!;
    [Inject] Container Container { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        Launch(Data!.Targets, Data.FieldController).Forget();
    }

    async Task Launch(IReadOnlyList<CellController> targets, BaseFieldController field)
    {
        try
        {
            await Blocker.BlockDuring(StartFireworks(targets, field, field.DestroyToken));
        }
        finally
        {
            // Runs after a cancelled or failed launch as well, so the panel does not stay open. A
            // panel that is already destroyed is left alone.
            if (!IsDestroyed) InvokeHidePanel();
        }
    }

    async Task StartFireworks(IReadOnlyList<CellController> targets, BaseFieldController field, CancellationToken token)
    {
        await Wait.Seconds(m_firstFireworkStartDelay, token);
        if (!targets[0].IsCellVisibleOnField())
        {
            var isThere = false;
            field.FocusOnCell(targets[0], () => isThere = true);
            // Either the callback or the cell's being visible ends the wait, whichever comes
            // first.
            await Wait.Until(() => isThere || targets[0].IsCellVisibleOnField(), token);
        }

        var flights = new List<Task>();
        foreach (var cell in targets)
        {
            // Flights are collected, not awaited here, so they overlap: by default three rockets
            // leave after about 0.2, 0.4 and 0.6 seconds if no scrolling is needed. The selection
            // stays put until all have landed.
            flights.Add(Container.Instantiate(Template.Of<FireworkTemplate>(), m_startPoint).MoveToTarget(cell, field, selectNextCell: false));
            await Wait.Seconds(m_delayBetweenFireworks, token);
        }

        await Task.WhenAll(flights);
        // Keeps the lines below from touching a field that was destroyed during the flights.
        token.ThrowIfCancellationRequested();
        // The search includes the first target's own index. A completed field has no empty cell to
        // select.
        if (!field.IsFieldCompleted()) field.SelectNextEmptyCellSinceIndex(targets[0].Data.Index, inclusive: true);

        // The last sparks.
        await Wait.Seconds(m_delayBetweenFireworks, token);
    }
}

sealed class FireworksBoosterPanelTemplate : Template<FireworksBoosterPanel>
{
    protected override Node Build(FireworksBoosterPanel panel)
    {
        panel.m_layerOrder = Kit.PopupOrder;
        // The start point is handed to the panel here, because the rockets are created beneath it.
        return new("FireworksBoosterPanel", rect: UiRect.Fill()) { panel, (panel.m_startPoint = new("Start", rect: UiRect.Box(0, 0, 0, 300, Anchor.Bottom))) };
    }
}
