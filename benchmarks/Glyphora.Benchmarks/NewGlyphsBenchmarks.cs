using Zarnock.Engine.Drawing;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane.Benchmarks;

/// <summary>
/// One whole frame that adds 300 letters of a font never used before to a screen: shaped, extracted, drawn into the atlas, uploaded, and on the
/// screen when the graphics driver has finished. A driver without a graphics card does its part on the same cores.
/// </summary>
public class NewGlyphsBenchmarks
{
    const int GlyphCount = 300;

    GameHost m_host = null!;
    Gpu m_gpu = null!;
    Node m_canvas = null!;
    Glyphora m_text = null!;
    string m_letters = "";

    [GlobalSetup]
    public void Start()
    {
        m_host = new GameHost();
        m_host.Start(HalvaneStart.Hooks);
        m_gpu = Gpu.OpenOffscreen(540, 1166);
        UiScreen.PixelSize = new(540, 1166);
        GlyphoraSettings.SetInstance(new());
        var font = OpenSans.Create();
        m_text = new Glyphora { Font = OpenSans.Create(), FontSize = 36 };
        m_canvas = new Node("Canvas")
        {
            new Canvas(),
            new Node("Title", rect: UiRect.Box(900, 100, 0, 600)) { new Glyphora { Font = font, FontSize = 64, Text = "A title that stays" } },
            new Node("Text", rect: UiRect.Box(900, 1000)) { m_text },
        };
        new Scene("Texts").Add(m_canvas);
        Frame();

        // Latin with its accents, as they come; a space after every fifth.
        var letters = Enumerable.Range(0, 0x500).Select(code => (char)code).Where(code => char.IsLetter(code) && font.Runtime!.GetGlyphIndexForUnicode(code) != 0);
        m_letters = string.Join(' ', letters.Take(GlyphCount).Chunk(5).Select(word => new string(word)));

        // The game comes precompiled. Here the code starts unoptimised, and a few single frames are too few to change that.
        for (var i = 0; i < 150; i++)
        {
            TakeAnotherFont();
            NewGlyphsToTheScreen();
        }
    }

    [GlobalCleanup]
    public void End()
    {
        m_canvas.DestroyNow();
        GlyphAtlas.DisposeInstances();
        GlyphTransformTable.DisposeTable();
        m_host.Dispose();
        m_gpu.Dispose();
    }

    [IterationSetup]
    public void TakeAnotherFont()
    {
        var used = m_text.Font!;
        m_text.SetText("");
        m_text.Font = OpenSans.Create();
        used.DestroyNow();
        Frame();
    }

    [Benchmark]
    public void NewGlyphsToTheScreen()
    {
        m_text.SetText(m_letters);
        Frame();
    }

    [IterationCleanup]
    public void CheckThatAllWereShown()
    {
        var shown = m_text.CanvasRenderers.Sum(renderer => renderer.Mesh.VertexCount) / 4;
        if (shown != GlyphCount) throw new InvalidOperationException($"{shown} glyphs were shown in the frame.");
    }

    void Frame()
    {
        m_host.Step();
        FrameRenderer.Draw(m_host.Loop.CameraRendering.Run);
        using var drawn = m_gpu.CreateFence();
        drawn.Wait();
    }
}
