/*
 * Times 300 Glyphora texts on one canvas, when nothing changes and when one or all get new words
 * or a new colour. The benchmarks change the texts and then call Frame, which runs only the two
 * canvas hooks and the rebuild between them, not a whole step of the host. Start runs ten such
 * frames before the measurements.
 */
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane.Benchmarks;

/// <summary>A screen with 300 texts: what its frames cost.</summary>
public class ComponentBenchmarks
{
    const int TextCount = 300;

    readonly List<Glyphora> m_texts = [];
    /// <summary>
    /// The second string has the same characters but is another object, so comparing references
    /// does not show that they are equal.
    /// </summary>
    readonly string m_caption = "Level 24", m_sameCaption = new("Level 24");
    /// <summary>
    /// Written like minutes and seconds: 75 becomes "1:15".
    /// </summary>
    readonly string[] m_numbers = [.. Enumerable.Range(0, 1000).Select(n => $"{n / 60}:{n % 60:00}")];
    GameHost m_host = null!;
    Gpu m_gpu = null!;
    int m_pass;

    [GlobalSetup]
    public void Start()
    {
        m_host = new GameHost();
        m_host.Start(HalvaneStart.Hooks);
        m_gpu = Gpu.OpenOffscreen(540, 1166);
        GlyphoraSettings.SetInstance(new());
        var font = OpenSans.Create();

        var canvas = new Node("Canvas") { new Canvas() };
        for (var i = 0; i < TextCount; i++)
        {
            var text = new Glyphora { Font = font, Text = m_numbers[i], FontSize = 30 };
            m_texts.Add(text);
            canvas.Add(new Node("Text", rect: UiRect.Box(200, 40, i % 5 * 200 - 400, i / 5 * 40 - 1200)) { text });
        }
        new Scene("Texts").Add(canvas);
        m_texts[0].SetText(m_caption);
        for (var i = 0; i < 10; i++) Frame();
    }

    [GlobalCleanup]
    public void End()
    {
        m_host.Dispose();
        m_gpu.Dispose();
    }

    [Benchmark]
    public void SetTheSameText() => m_texts[0].SetText(m_sameCaption);

    [Benchmark]
    public void StillFrame() => Frame();

    [Benchmark]
    public void FrameWithOneNewNumber()
    {
        m_texts[1].SetText(m_numbers[++m_pass % m_numbers.Length]);
        Frame();
    }

    [Benchmark]
    public void FrameWithAllTextsNew()
    {
        m_pass++;
        // Starts at 1, so text 0 keeps the caption that SetTheSameText sets again. In pass 7 text
        // 3 gets number 10, "0:10", and in pass 8 number 11, so each text differs from its last
        // one.
        for (var i = 1; i < TextCount; i++) m_texts[i].SetText(m_numbers[(m_pass + i) % m_numbers.Length]);
        Frame();
    }

    [Benchmark]
    public void FrameWithAllTextsRecoloured()
    {
        // The remainder is taken before the division: pass 250 gives 50 / 100 = 0.5.
        var color = new Zarnock.Engine.Color(0, 0, ++m_pass % 100 / 100f);
        foreach (var text in m_texts) text.Color = color;
        Frame();
    }

    /// <summary>The part of a frame that concerns texts.</summary>
    void Frame()
    {
        m_host.Loop.CanvasPreRendering.Run();
        Canvases.Rebuild();
        m_host.Loop.CanvasRendering.Run();
    }
}
