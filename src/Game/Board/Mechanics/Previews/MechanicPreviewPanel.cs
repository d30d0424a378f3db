/*
 * Loops a mechanic's demonstration until a tap closes it. ShowPanel hooks the close button and
 * starts two timers, one that begins the loop and one that reveals the hint on how to go on. A tap
 * leads to OnCloseWidget, which stores the level as shown, calls the data's OnComplete and hides
 * the panel. The sequences are all tied to the panel, so that one Tweens.Kill stops them together.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Board;

/// <summary>Shows a mechanic at work until the player taps anywhere.</summary>
public abstract class MechanicPreviewPanel : BaseLevelPreviewPanel, IExplanation
{
    [Wired] internal UIButtonWidget m_closeButton = null!;

    /// <summary>Plays the demonstration once, from its start.</summary>
    internal Func<Sequence> m_demonstration = null!;
    internal float m_startAnimationDelay;
    [Wired] internal Glyphora m_explanation = null!;

    /// <summary>How to go on is told a little later.</summary>
    [Wired] internal Node m_tapToContinueRoot = null!;
    internal float m_tapToContinueShowDelay = 0.25f;

    protected abstract IMechanicPreviewStorageModel StorageModel { get; }

    public override void ShowPanel(bool showInstant)
    {
        m_closeButton.AddListener(OnCloseWidget);
        m_closeButton.ShowWidget();
        ArrivalGuard.PutOver(Node);
        m_tapToContinueRoot.ActiveSelf = false;
        new Sequence(this).AppendPause(m_startAnimationDelay).Append(Play);
        new Sequence(this).AppendPause(m_tapToContinueShowDelay).Append(() => m_tapToContinueRoot.ActiveSelf = true);
        base.ShowPanel(showInstant);
    }

    public override void HidePanel(bool hideInstant)
    {
        m_closeButton.RemoveListener(OnCloseWidget);
        Tweens.Kill(this);
        base.HidePanel(hideInstant);
    }

    protected override void OnDestroyed()
    {
        Tweens.Kill(this);
        base.OnDestroyed();
    }

    /// <summary>
    /// Asks for a new sequence each round and calls itself on completion, so the loop runs until
    /// something kills the tweens of this panel.
    /// </summary>
    void Play() => m_demonstration().SetId(this).OnComplete(Play);

    void OnCloseWidget()
    {
        // Without data a tap does nothing and the panel stays open.
        if (Data is not { } data) return;
        StorageModel.MarkShown(data.LevelData.GetLevelId());
        data.OnComplete?.Invoke();
        InvokeHidePanel();
    }
}
