using System.Numerics;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Screens.Activities;
using Zarnock.Game.Screens.Animations;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Tests.Screens;

public sealed class ActivityTests
{
    [Fact]
    public void Activities_switch_only_what_they_have_looks_for()
    {
        using var host = new ScreenHost();
        var (group, button, moved) = (new CanvasGroup(), new Button(), new Node("Moved"));
        var text = Kit.Text("stays", 40, out var label);
        var shelf = new Node("Shelf") { LocalPosition = new(100, 0, 0) };
        var root = new Node("Root", rect: UiRect.Fill()) { group, button, text, moved, shelf };
        host.Show(root);
        var all = new RootActivity(
            new CanvasGroupActivitySource { m_targetSource = group },
            new RootActivity(new ButtonActivity { m_targetSource = button }, new TextActivity { m_targetSource = label, m_colors = new(Kit.Teal, Kit.Coral) }),
            new TransformActivity { m_targetSource = moved, m_positions = new((new(5, 0, 0), true), (new(30, 0, 0), true)), m_parents = new(root, shelf) });

        all.SetActive(false);
        Assert.Equal((0, false, false, Kit.Coral, "stays"), (group.Alpha, group.BlocksRaycasts, button.IsInteractable, label.Color, label.RawText.ToString()));
        // It was moved first, and then stayed where it was.
        Assert.Equal((shelf, -70, Vector3.One), (moved.Parent, moved.LocalPosition.X, moved.LocalScale));
        all.SetActive(true);
        Assert.Equal((1, true, true, Kit.Teal, 105), (group.Alpha, group.BlocksRaycasts, button.IsInteractable, label.Color, moved.LocalPosition.X));
    }

    [Theory]
    [InlineData("German", "Es wird Abend"), InlineData("Klingon", "Evening is falling")]
    public void The_loading_screen_speaks_the_language_of_the_last_time(string language, string expected)
    {
        using var host = new ScreenHost();
        Assert.Equal("English", Preferences.GetString(Terms.SavedLanguageKey));
        Preferences.SetString(Terms.SavedLanguageKey, language);
        var screen = new LoadingScreenTemplate().Create();
        host.Show(screen.Node);
        Assert.Equal(expected, screen.Node.FindBelow<GameLoadingActivity>()!.m_loadingText!.RawText.ToString());
    }

    [Fact]
    public void Animations_end_once_when_the_slowest_has_and_at_once_without_a_target()
    {
        using var host = new ScreenHost();
        var (group, card) = (new CanvasGroup(), new Node("popup_scale_root"));
        var popup = new Node("Popup") { group, card };
        host.Show(popup);
        UIAnimation[] parts =
        [
            new UIAlphaAnimation(new TweenFadeParameters { Alpha = 1 }.Lasting(0.1f), new()),
            new UIScaleAnimation(new TweenScaleParameters { Scale = Vector3.One }.Lasting(0.5f), new()),
            new UIPivotAnimation(new TweenPivotParameters().Lasting(9), new()),
        ];
        var (animation, endsCount) = (new UIPanelComplexAnimation(parts, parts), 0);
        animation.Show(popup, showInstant: false, () => endsCount++);
        host.Wait(0.3);
        Assert.Equal((0, 1), (endsCount, group.Alpha));
        host.Wait(0.3);
        Assert.Equal((1, Vector3.One), (endsCount, card.LocalScale));
        animation.Hide(popup, hideInstant: true, () => endsCount++);
        Assert.Equal((2, 0, Vector3.Zero), (endsCount, group.Alpha, card.LocalScale));
    }
}
