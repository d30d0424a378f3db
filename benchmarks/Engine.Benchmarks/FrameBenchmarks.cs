/*
 * Times GameHost.Step on a canvas of images, with a RecordingGpu that keeps no draws. Build makes
 * either 2,000 images at rest or 500 with looping tweens, then takes 200 steps so that the work of
 * the first frames is not measured.
 */
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Engine.Benchmarks;

/// <summary>What a frame costs before the graphics card has its turn.</summary>
public class FrameBenchmarks
{
    readonly GameHost m_host = new();

    /// <summary>Nodes on the canvas, of which so many move.</summary>
    [Params("2000 still", "500 moving")]
    public string Screen { get; set; } = "";

    [GlobalSetup]
    public void Build()
    {
        Gpu.Current = new RecordingGpu { KeepsDraws = false };
        // The end of the parameter's text decides both the number of nodes and the tweens, so a
        // new value for movement must end in "moving".
        var isMoving = Screen.EndsWith("moving");
        var root = new Node("Canvas") { new Canvas() };
        for (var i = 0; i < (isMoving ? 500 : 2000); i++) root.Add(new Node(rect: UiRect.Box(20, 20, i % 50 * 20, i / 50 * 20)) { new Image() });
        new Scene("Screen").Add(root);
        if (isMoving)
            foreach (var node in root.Children)
                node.Rect!.MoveTo(new(500, 900), 1).SetLoops(-1, LoopKind.BackAndForth);
        for (var i = 0; i < 200; i++) m_host.Step();
    }

    [GlobalCleanup]
    public void End() => m_host.Dispose();

    [Benchmark]
    public void Frame() => m_host.Step();
}
