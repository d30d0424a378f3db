using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>During the player's first run of the event, a mark on its button hops now and then.</summary>
public sealed class SolitaireEventEnterButtonWidget : ThematicsEventEnterButtonWidget
{
    [Wired] internal Node m_majorUpdateRoot = null!;
    internal float m_animationCooldown = 4;

    [Inject] SolitaireEventStorageModel Storage { get; set; } = null!;

    public override void Initialize(string eventName, string eventId)
    {
        base.Initialize(eventName, eventId);
        m_majorUpdateRoot.ActiveSelf = (Storage.Data.FirstEventId ?? eventId) == eventId;
        if (m_majorUpdateRoot.ActiveSelf)
            new Sequence(m_majorUpdateRoot).AppendPause(m_animationCooldown).Append(m_majorUpdateRoot.PunchPosition(new(0, 10, 0), 0.6f, vibrato: 4)).SetLoops(-1);
    }

    protected override void OnDestroyed()
    {
        Tweens.Kill(m_majorUpdateRoot);
        base.OnDestroyed();
    }
}

public sealed class SolitaireEventEnterProgressWidget : BookEventEnterProgressWidget<SolitaireEventController>;

sealed class SolitaireEnterButtonTemplate : Template<SolitaireEventEnterButtonWidget>
{
    protected override Node Build(SolitaireEventEnterButtonWidget widget)
    {
        var tile = EventEnterButtonTemplates.Tile(widget, new SolitaireEventEnterProgressWidget(), EventEnterButtonTemplates.Sign("cards"));
        tile.Add(widget.m_pellorPaletteBindersContainer = new());
        tile.Add(widget.m_majorUpdateRoot = Kit.Box(
            UiRect.Box(52, 52, -10, 10, Anchor.TopLeft), Kit.Gold, Corners.Round, Kit.Icon("spark", UiRect.Box(34, 34), Color.White)));
        return tile.Colored("accent_color");
    }
}
