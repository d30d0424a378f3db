using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events;

/// <summary>Shows a picture of the collection large, until the player taps anywhere or goes back.</summary>
public sealed class CollectionPictureView : UiComponent
{
    const float Size = 920, Corner = 36;

    [Wired] internal CanvasGroup m_fade = null!;
    [Wired] internal Node m_frame = null!;
    [Wired] internal EventIllustrationLoaderWidget m_illustration = null!;
    [Wired] internal Glyphora m_titleText = null!, m_dateText = null!;

    public static Node Create(out CollectionPictureView view)
    {
        view = new();
        var back = new Button { Transition = ControlTransition.None };
        back.Clicked += view.Hide;
        return new("PictureView", active: false, rect: UiRect.Fill())
        {
            view,
            (view.m_fade = new CanvasGroup()),
            Kit.Dim(out _, Kit.DimWithoutCard),
            (view.m_frame = new Node("Frame", rect: UiRect.Box(Size + 60, Size + 270))
            {
                new Shape { Color = Kit.CardColor, Corners = Corner + 16, RaycastTarget = false },
                EventIllustrationLoaderWidget.Create(UiRect.Box(Size, Size, 0, -30, Anchor.Top), Corner, out view.m_illustration),
                Kit.Text("", 60, out view.m_titleText, FontWeight.ExtraBold, rect: UiRect.Row(90, 114, 0, 40, 40)).OneLine(),
                Kit.Text("", 36, out view.m_dateText, color: Kit.SoftInk, rect: UiRect.Row(50, 52, 0, 40, 40)).OneLine(),
            }),
            new Node("Back", rect: UiRect.Fill()) { new TouchArea(), back, new BackKey(back) },
        };
    }

    public void Show(string eventName, CollectionPictureItemConfig picture, string date)
    {
        Tweens.Kill(this);
        Node.ActiveSelf = true;
        m_titleText.SetText(Terms.Translate(picture.IllustrationTitle));
        m_dateText.SetText(date);
        m_illustration.LoadIllustration(eventName, picture.IllustrationCollectionName);
        (m_fade.Alpha, m_frame.LocalScale) = (0, new(0.9f));
        new Sequence(this).Append(m_fade.FadeTo(1, Kit.ArriveTime)).Join(m_frame.ScaleTo(1, Kit.ArriveTime).SetEase(TweenEase.OutSine));
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    void Hide()
    {
        Tweens.Kill(this);
        new Sequence(this).Append(m_fade.FadeTo(0, Kit.ArriveTime)).OnComplete(() => Node.ActiveSelf = false);
    }
}
