using System.Numerics;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Engine.Tests.UI;

/// <summary>A canvas in a running game, one pixel to the unit, and a player's hand on it.</summary>
sealed class TestCanvas : IDisposable
{
    public TestCanvas()
    {
        new Scene("Test").Add(Root);
        Root.Add(new Node("Events") { new EventSystem(), new StandaloneInputModule() });
    }

    public GameHost Host { get; } = new();
    public Node Root { get; } = new("Root") { new Canvas(), new CanvasRaycaster() };

    public void Dispose() => Host.Dispose();

    public void Add(params ReadOnlySpan<Node> nodes)
    {
        foreach (var node in nodes) Root.Add(node);
        Step();
    }

    public void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++) Host.Step();
    }

    public void Click(Vector2 at) => Drag(at);

    /// <summary>Presses at the first point, moves through the others, one a frame, and lets go.</summary>
    public void Drag(params ReadOnlySpan<Vector2> points)
    {
        Send(InputEvent.MouseMove(points[0]));
        Send(InputEvent.MouseDown(points[0]));
        foreach (var point in points[1..]) Send(InputEvent.MouseMove(point));
        Send(InputEvent.MouseUp(points[^1]));
    }

    public void Send(InputEvent input)
    {
        InputState.Current.Send(input);
        Step();
    }

    /// <summary>The point of the window where a node's centre is seen.</summary>
    public static Vector2 On(Node node) => UiScreen.ToScreen(node.TransformPoint(new Vector3(node.Rect!.Rect.Center, 0)));
}
