using System.Numerics;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Play;

/// <summary>Is seen while a board goes on below: it ends between two rows, and the last one in sight could be taken for its end.</summary>
sealed class MoreRowsSign(ScrollRect scroll, ManualLineLayoutGroup rows) : UiComponent
{
    protected override void OnAwake()
    {
        scroll.ValueChanged += Show;
        Show(Vector2.One);
    }

    protected override void OnDestroyed() => scroll.ValueChanged -= Show;

    void Show(Vector2 position)
    {
        var below = position.Y * (scroll.Content!.Height - scroll.Viewport.Height);
        GetComponent<Graphic>()!.Enabled = below > rows.Padding.Bottom;
    }
}
