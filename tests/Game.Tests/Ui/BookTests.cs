using System.Numerics;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Tests.Ui;

public sealed class BookTests : IDisposable
{
    readonly UiHost m_host = new();

    public void Dispose() => m_host.Dispose();

    [Fact]
    public void A_chapter_advances_evenly_from_mark_to_mark()
    {
        var marks = new Node("Marks", rect: UiRect.Box(400, 60));
        var bar = new BookProgressBarController { m_markRoot = marks.Rect! };
        Scene.Active.Add(new Node("Canvas") { new Canvas(), Kit.Progress(UiRect.Box(400, 30), out bar.m_progressBar), marks, bar });
        bar.Init([new() { Position = 0.25f, Value = 10 }, new() { Position = 0.5f, Value = 20 }, new() { Position = 1, Value = 40 }]);
        Assert.Equal([0, 0.125f, 0.375f, 0.5f, 0.75f, 1, 1], new[] { 0, 5, 15, 20, 30, 40, 99 }.Select(bar.GetProgress));
        bar.PlayProgressAnimation(20);
        m_host.Step(30);
        Assert.Equal(0.5f, bar.CurrentProgress);
        Assert.Equal([true, true, false], marks.Children.Select(mark => mark.GetComponent<Shape>()!.Color == bar.m_completeColor));
    }

    [Fact]
    public void Something_goes_along_a_line_and_is_gone_at_its_end()
    {
        var line = new UILine { Points = [new(0, 0), new(300, 0), new(300, 300)] };
        var mover = new LineMoverController { m_moveTransform = new Node("Bolt", rect: UiRect.Box(10, 10)), m_lines = [line], m_moveSpeed = 600 };
        Scene.Active.Add(new Node("Canvas") { new Canvas(), mover, new Node("Line") { line }, mover.m_moveTransform });
        mover.Initialize();
        mover.PlayLineAnimation();
        m_host.Step(45);
        var place = line.Node.InverseTransformPoint(mover.m_moveTransform.Position);
        Assert.True(Vector3.Distance(place, new(300, 150, 0)) < 1, place.ToString());
        m_host.Step(20);
        Assert.False(mover.m_moveTransform.ActiveSelf);
    }
}
