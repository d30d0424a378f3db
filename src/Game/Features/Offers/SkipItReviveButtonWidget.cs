using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Offers;

/// <summary>Goes on with a lost level for skip-its instead of a video.</summary>
public sealed class SkipItReviveButtonWidget : UIButtonWidget
{
    public void SetSkipItsCounter(int count) => SetText(Terms.Translate("revive.for_skip_its", count));
    public void SetFreeSkipItState() => SetText(Terms.Translate("revive.for_free"));

    internal static Node Create(out SkipItReviveButtonWidget widget) => Kit.MainButton("", out _).With(out widget);
}
