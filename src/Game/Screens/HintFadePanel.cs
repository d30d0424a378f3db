using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

/// <param name="PermittedZone">Where holes that ask for it are cut off.</param>
/// <param name="Message">A term.</param>
public sealed class HintFadePanelData(List<HintFadePanelData.FadeData> fadeTargets, UiRect permittedZone, bool showMessage = false, string message = "") : UIPanelData
{
    public List<FadeData> FadeTargets => fadeTargets;
    public UiRect PermittedZone => permittedZone;
    public bool ShowMessage => showMessage;
    public string Message => message;

    /// <param name="RectTransform">What the hole follows.</param>
    public sealed record FadeData(string Id, TutorialFadeWidgetData FadeWidgetData, UiRect? RectTransform = null, bool IgnorePermittedZone = true);
}

/// <summary>Darkens the screen but for what the player is to look at or touch.</summary>
public class HintFadePanel : UiPanelAnimated<HintFadePanelData>
{
    [Wired] internal BaseTutorialFadeWidget m_fadeWidget = null!;
    [Wired] internal TutorialPopupWidget m_popupWidget = null!;

    public override void ShowPanel(bool showInstant)
    {
        if (Data is { } data)
        {
            SetRectMask(data.PermittedZone);
            if (data.ShowMessage) m_popupWidget.ShowWidget(new(ShowTapToContinue: false, Terms.Translate(data.Message), default));
            else m_popupWidget.HideWidget();
            foreach (var target in data.FadeTargets)
            {
                var hole = target.FadeWidgetData;
                AddTarget(target.Id, target.IgnorePermittedZone ? hole : hole with { BlockWithMask = true }, target.RectTransform);
            }
        }
        m_fadeWidget.Show();
        base.ShowPanel(showInstant);
    }

    public override void HidePanel(bool hideInstant)
    {
        base.HidePanel(hideInstant);
        m_fadeWidget.Hide();
    }

    protected virtual void AddTarget(string id, in TutorialFadeWidgetData data, UiRect? followTransform) => m_fadeWidget.AddFade(id, data, followTransform);

    protected virtual void SetRectMask(UiRect rect) => m_fadeWidget.SetRectMask(rect);
}

sealed class HintFadePanelTemplate : HintFadePanelTemplate<HintFadePanel>;

abstract class HintFadePanelTemplate<T> : Template<T> where T : HintFadePanel, new()
{
    protected override Node Build(T panel)
    {
        panel.m_layerOrder = Kit.ScreenOrder + 1;
        panel.m_panelAnimation = new UIAnimationAlpha(0.15f);
        return new(typeof(T).Name, rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup(),
            (panel.m_fadeWidget = Template.Of<TutorialFadeWidgetTemplate>().Create()).Node,
            Message(panel.m_popupWidget = new()),
        };
    }

    static Node Message(TutorialPopupWidget popup)
    {
        popup.m_updatePosition = false;
        var words = Kit.Text("", 42, out popup.m_messageText, FontWeight.SemiBold, rect: UiRect.Box(760, 60));
        words.Add(new SizeFitter { Height = SizeFit.Preferred });
        var bubble = new Node("Bubble", rect: UiRect.Box(1010, 120, 0, -52, Anchor.Top))
        {
            new Shape { Color = Kit.CardColor, Corners = 36 },
            new ColumnLayout { Padding = new(50, 32, 50, 32), ControlsWidth = true, ExpandsWidth = true },
            new SizeFitter { Height = SizeFit.Preferred },
            words,
        };
        popup.m_rebuildTransfoms = [bubble.Rect!];
        return new("Message", rect: UiRect.Fill())
        {
            popup,
            (popup.m_canvasGroup = new CanvasGroup { Alpha = 0 }),
            (popup.m_popupRootTransform = bubble),
            (popup.m_tapToContinueRoot = new("Tap", active: false, rect: UiRect.Fill()) { new TouchArea(), (popup.m_tapToContinueButton = new Button()) }),
        };
    }
}
