using System.Numerics;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>Calls back when a list is scrolled so that a part of it stands between the upper and the lower edge of the view.</summary>
public sealed class ScrollChildUtil(ScrollRect scrollArea, Node child, Action childDetectedCallback, bool stopObserveAfterDetection = true)
{
    public void StartObserve()
    {
        StopObserve();
        scrollArea.ValueChanged += OnScrolled;
    }

    public void StopObserve() => scrollArea.ValueChanged -= OnScrolled;

    void OnScrolled(Vector2 position)
    {
        var view = scrollArea.Viewport.GetBounds();
        if (child.Position.Y < view.YMin || child.Position.Y > view.YMax) return;

        if (stopObserveAfterDetection) StopObserve();
        childDetectedCallback();
    }
}
