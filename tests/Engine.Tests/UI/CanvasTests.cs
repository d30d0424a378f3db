using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Engine.Tests.UI;

public sealed class CanvasTests : IDisposable
{
    readonly GameHost m_host = new();
    readonly Node m_root = new("Root") { new Canvas() };

    public CanvasTests() => new Scene("Test").Add(m_root);

    public void Dispose() => m_host.Dispose();

    [Fact]
    public void Many_shapes_under_many_pictures_take_a_draw_for_each_kind()
    {
        for (var i = 0; i < 700; i++)
            m_root.Add(new Node(rect: UiRect.Box(20, 20, i % 35 * 25, i / 35 * 25)) { new Shape(), new Node(rect: UiRect.Fill(4, 4, 4, 4)) { new Plain() } });

        Draw();

        Assert.Equal(2, Canvases.DrawCount);
    }

    void Draw()
    {
        m_host.Step();
        Canvases.Draw();
    }

    sealed class Plain : Graphic;
}
