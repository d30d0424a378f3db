/*
 * Builds 1,000 cards, each with a picture as its child, under one canvas and times GameHost.Step
 * on them: with nothing changed, with one card nudged, and with 500 cards tweened. Open fills the
 * shared list of cards and takes one step, so the first build of the canvas is not measured.
 * OpenMoving calls Open and then starts the tweens, and it is the setup of Tween500 alone, so the
 * other two benchmarks run without tweens.
 */
using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Engine.Benchmarks;

/// <summary>What a whole frame of the game costs with 2,000 nodes on the screen, without the graphics card.</summary>
public class CanvasBenchmarks
{
    readonly List<Node> m_cards = [];
    GameHost m_host = null!;

    [GlobalSetup(Targets = [nameof(Still), nameof(MoveOne)])]
    public void Open()
    {
        Gpu.Current = new RecordingGpu { KeepsDraws = false };
        m_host = new GameHost();
        var canvas = new Node("Canvas") { new Canvas() };
        var sprite = new Sprite(new Texture(64, 64));
        for (var i = 0; i < 1000; i++)
        {
            // Forty cards make a row: card 41 is in column 1 of row 1, so its last two numbers are
            // 26 - 500 = -474 and 60 - 700 = -640.
            m_cards.Add(new Node("Card", rect: UiRect.Box(24, 40, i % 40 * 26 - 500, i / 40 * 60 - 700))
            {
                new Shape { Corners = 8 }, new Node("Picture", rect: UiRect.Fill(4, 4, 4, 4)) { new Image(sprite) },
            });
            canvas.Add(m_cards[^1]);
        }
        new Scene("Benchmark").Add(canvas);
        m_host.Step();
        Console.WriteLine($"// 1,000 cards with pictures take {Canvases.DrawCount} draws.");
    }

    [GlobalCleanup]
    public void Close() => m_host.Dispose();

    [Benchmark(Description = "nothing changes")]
    public void Still() => m_host.Step();

    [Benchmark(Description = "one card moves")]
    public void MoveOne()
    {
        m_cards[500].Rect!.AnchoredPosition += new Vector2(0.001f, 0);
        m_host.Step();
    }

    [GlobalSetup(Target = nameof(Tween500))]
    public void OpenMoving()
    {
        Open();
        foreach (var card in m_cards.Take(500)) _ = card.Rect!.MoveXTo(0, 1e6f);
    }

    [Benchmark(Description = "tweens move 500 cards with their pictures")]
    public void Tween500() => m_host.Step();
}
