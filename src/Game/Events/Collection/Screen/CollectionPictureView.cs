using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Screens.Animations;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events;

/// <summary>Shows a picture of the collection large, until the player taps anywhere, hits Enter or goes back.</summary>
public sealed class CollectionPictureView : UiComponent
{
    const float Size = 920, Corner = 36;

    /// <summary>The picture steps forward, and back.</summary>
    static readonly UIAnimation s_animation = new CustomUIPanelCombinedAnimation(
        new UIAlphaAnimation(Kit.Fade(1), Kit.Fade(0)),
        new UIScaleAnimation(Scaled(1), Scaled(0.9f)) { ScaleRootName = "Frame" });

    [Wired] internal EventIllustrationLoaderWidget m_illustration = null!;
    [Wired] internal Glyphora m_titleText = null!, m_dateText = null!;
    [Wired] internal Button m_backButton = null!;

    /// <summary>What Enter presses without the picture.</summary>
    Button? m_defaultButton;

    /// <summary>The tile that was chosen by keys. They go on from there.</summary>
    Node? m_chosen;

    AbstractUiPanel Panel => field ??= Node.FindAbove<AbstractUiPanel>()!;

    public static Node Create(out CollectionPictureView view)
    {
        var back = new Button { Transition = ControlTransition.None };
        view = new() { m_backButton = back };
        back.Clicked += view.Hide;
        return new("PictureView", active: false, rect: UiRect.Fill())
        {
            view,
            new CanvasGroup(),
            Kit.Dim(out _, Kit.DimWithoutCard),
            new Node("Frame", rect: UiRect.Box(Size + 60, Size + 270))
            {
                new Shape { Color = Kit.CardColor, Corners = Corner + 16, RaycastTarget = false },
                EventIllustrationLoaderWidget.Create(UiRect.Box(Size, Size, 0, -30, Anchor.Top), Corner, out view.m_illustration),
                Kit.Text("", 60, out view.m_titleText, FontWeight.ExtraBold, rect: UiRect.Row(90, 114, 0, 40, 40)).OneLine(),
                Kit.Text("", 36, out view.m_dateText, color: Kit.SoftInk, rect: UiRect.Row(50, 52, 0, 40, 40)).OneLine(),
            },
            new Node("Back", rect: UiRect.Fill()) { new TouchArea(), back, new ButtonClickSound(), new BackKey(back) },
        };
    }

    public void Show(string eventName, CollectionPictureItemConfig picture, string date)
    {
        Node.ActiveSelf = true;
        m_titleText.SetText(Terms.Translate(picture.IllustrationTitle));
        m_dateText.SetText(date);
        m_illustration.LoadIllustration(eventName, picture.IllustrationCollectionName);
        s_animation.Show(Node, showInstant: false, null);
        (m_defaultButton, Panel.m_defaultButton) = (Panel.m_defaultButton, m_backButton);
        m_chosen = InputState.Current.PressWentDown ? EventSystem.Current?.SelectedNode : null;
    }

    static TweenScaleParameters Scaled(float scale) => new TweenScaleParameters { Scale = new(scale) }.Lasting(Kit.ArriveTime, TweenEase.OutSine);

    void Hide()
    {
        Panel.m_defaultButton = m_defaultButton;
        s_animation.Hide(Node, hideInstant: false, () =>
        {
            Node.ActiveSelf = false;
            if (EventSystem.Current is { SelectedNode: null } events) events.Select(m_chosen);
        });
    }
}
