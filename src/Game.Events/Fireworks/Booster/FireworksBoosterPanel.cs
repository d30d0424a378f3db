using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Play;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Fireworks;

public sealed class FireworksBoosterPanelData(IReadOnlyList<CellController> targets, BaseFieldController fieldController) : UIPanelData
{
    /// <summary>In the order of their rockets.</summary>
    public IReadOnlyList<CellController> Targets => targets;
    public BaseFieldController FieldController => fieldController;
}

/// <summary>Sends the rockets up from behind the keys. Nothing can be touched until the last has arrived: at once, for who types.</summary>
public sealed class FireworksBoosterPanel : UiPanelAnimated<FireworksBoosterPanelData>, IFlourish
{
    [Wired] internal Node m_startPoint = null!;
    internal float m_firstFireworkStartDelay = 0.2f, m_delayBetweenFireworks = 0.2f;

    readonly Flourish m_flourish = new();
    readonly List<FireworkBoosterComponent> m_rockets = [];
    bool m_isHurried;

    [Inject] IRaycastBlockerService Blocker { get; set; } = null!;
    [Inject] Container Container { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        Launch(Data!.Targets, Data.FieldController).Forget();
    }

    public void Finish()
    {
        m_isHurried = true;
        m_flourish.Finish();
        foreach (var rocket in m_rockets) Tweens.Kill(rocket, complete: true);
    }

    async Task Launch(IReadOnlyList<CellController> targets, BaseFieldController field)
    {
        try
        {
            await Blocker.BlockDuring(StartFireworks(targets, field, field.DestroyToken));
        }
        finally
        {
            if (!IsDestroyed) InvokeHidePanel();
        }
    }

    async Task StartFireworks(IReadOnlyList<CellController> targets, BaseFieldController field, CancellationToken token)
    {
        var selected = field.PrimarySelectedCell?.Data.Index ?? 0;
        await m_flourish.Pause(m_firstFireworkStartDelay, token);
        if (!targets[0].IsCellVisibleOnField())
        {
            var isThere = false;
            field.FocusOnCell(targets[0], () => isThere = true);
            await Wait.Until(() => isThere || targets[0].IsCellVisibleOnField(), token);
        }

        var flights = new List<Task>();
        foreach (var cell in targets)
        {
            var rocket = Container.Instantiate(Template.Of<FireworkTemplate>(), m_startPoint);
            if (m_isHurried) rocket.m_flyDuration = 0;
            m_rockets.Add(rocket);
            flights.Add(rocket.MoveToTarget(cell, field, selectNextCell: false));
            await m_flourish.Pause(m_delayBetweenFireworks, token);
        }

        await Task.WhenAll(flights);
        token.ThrowIfCancellationRequested();
        if (!field.IsFieldCompleted()) field.SelectNextEmptyCellSinceIndex(selected, inclusive: true);

        // The last sparks.
        await m_flourish.Pause(m_delayBetweenFireworks, token);
    }
}

sealed class FireworksBoosterPanelTemplate : Template<FireworksBoosterPanel>
{
    protected override Node Build(FireworksBoosterPanel panel)
    {
        panel.m_layerOrder = Kit.PopupOrder;
        return new("FireworksBoosterPanel", rect: UiRect.Fill()) { panel, (panel.m_startPoint = new("Start", rect: UiRect.Box(0, 0, 0, 300, Anchor.Bottom))) };
    }
}
