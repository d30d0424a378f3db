using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Board;

/// <summary>Shows a mechanic at work until the player taps anywhere.</summary>
public abstract class MechanicPreviewPanel : BaseLevelPreviewPanel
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

    void Play() => m_demonstration().SetId(this).OnComplete(Play);

    void OnCloseWidget()
    {
        if (Data is not { } data) return;
        StorageModel.MarkShown(data.LevelData.GetLevelId());
        data.OnComplete?.Invoke();
        InvokeHidePanel();
    }
}

static class MechanicPreviews
{
    /// <summary>The Librarian speaks where she does in lessons.</summary>
    const float SpeechTop = 1110, Width = 980;

    /// <summary>The demonstration, and below it the Librarian, who says what it shows.</summary>
    public static Node Build(MechanicPreviewPanel panel, Node demonstration, string explanation)
    {
        panel.m_layerOrder = Kit.PopupOrder;
        var way = new Node("Way", rect: UiRect.Box(100, 52))
        {
            (panel.m_tapToContinueRoot = new("Go on", rect: UiRect.Fill())
            {
                Kit.Text("lesson.go_on", 38, FontWeight.Bold, Kit.Teal, UiRect.Fill(right: 44), HorizontalAlignment.Right),
                Kit.Icon("chevron-right", UiRect.Box(40, 40, anchor: Anchor.Right), Kit.Teal),
            }),
        };
        var speech = TutorialPopupTemplate.Speech(UiRect.Box(Width, 200, 0, SpeechTop, Anchor.Bottom, Anchor.Top), explanation, out panel.m_explanation, way);
        panel.m_explanation.Node.SizedAsBoard("explanation");
        return new Node(panel.GetType().Name, rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup(),
            Kit.Dim(out _),
            Kit.Box(UiRect.Box(Width, 370, 0, SpeechTop + 36, Anchor.Bottom), Kit.Paper, 48, demonstration),
            speech,
            new Node("Tap", rect: UiRect.Fill())
            {
                new TouchArea(),
                (panel.m_defaultButton = new Button { Transition = ControlTransition.None }),
                new BackKey(panel.m_defaultButton),
            }.With(out panel.m_closeButton),
        }.Animate(panel, new UIAnimationAlpha(0.15f));
    }
}
