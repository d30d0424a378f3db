using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.App;

/// <summary>The game's name is decoded: numbers come first, then the letters that they stand for.</summary>
sealed class SplashScreenTemplate : Template<SplashScreenController>
{
    static readonly StateGraph s_graph = new StateGraph().Add(SplashScreenController.Idle).Add("show", new Clip("show", Build))
        .Connect(SplashScreenController.Idle, "show", When.Trigger(SplashScreenController.ShowTrigger)).Connect("show", SplashScreenController.Idle, When.Ended);

    protected override Node Build(SplashScreenController splash) => new("Splash", rect: UiRect.Fill())
    {
        splash,
        (splash.m_animator = new Animator(s_graph)),
        (splash.m_group = new CanvasGroup()),
        new Shape { Color = Kit.Paper },
        new WindowGround(),
        Kit.GameName(UiRect.Box(868, 140, 0, 120)),
        LoadingScreenTemplate.Company(),
    };

    /// <summary>Made for one second; the screen plays it more slowly.</summary>
    static void Build(Node splash, Sequence show)
    {
        var name = splash.FindPath("Name")!;
        foreach (var (i, tile) in name.Children.Index())
        {
            var start = i * 0.045f;
            var (letter, number) = (tile.FindPath("Letter")!, tile.FindPath("Number")!);
            (tile.LocalScale, letter.LocalScale) = (default, default);
            show.Insert(start, tile.ScaleTo(1, 0.14f).SetEase(TweenEase.OutBack));
            show.Insert(start + 0.32f, number.PunchScale(new(0.3f), 0.12f, 1));
            show.Insert(start + 0.36f, letter.ScaleTo(1, 0.12f).SetEase(TweenEase.OutBack));
        }
        // To where the name stands on the screens behind this one.
        show.Insert(0.76f, name.Rect!.MoveYTo(UiScreen.ReferenceSize.Y / 2 - 370, 0.14f).SetEase(TweenEase.InOutSine));
        show.Insert(0.9f, splash.GetComponent<CanvasGroup>()!.FadeTo(0, 0.1f));
    }
}
