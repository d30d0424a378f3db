/*
 * Runs a game without a window so that tests can lay out, draw and inspect texts. The constructor
 * starts the loop, then opens the offscreen GPU and builds the canvas; Add hangs a text under it,
 * and the text is processed when Step or Draw advances a frame. The log event and
 * SystemFont.Disabled belong to the whole process, so a host must be disposed to set them back.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane.Tests.Components;

/// <summary>A canvas with texts in Open Sans, drawn by a real driver in a game without a window.</summary>
sealed class TextHost : IDisposable
{
    readonly GameHost host = new();
    readonly Gpu gpu;
    readonly Scene scene = new("Texts");

    public TextHost()
    {
        host.Start(HalvaneStart.Hooks);
        // Half the reference size each way, as PixelSize below; the two must change together.
        gpu = Gpu.OpenOffscreen((int)UiScreen.ReferenceSize.X / 2, (int)UiScreen.ReferenceSize.Y / 2);
        GpuUpload.Connect(new HalvaneGpu());
        UiScreen.PixelSize = UiScreen.ReferenceSize / 2;
        SystemFont.Disabled = true;
        Canvas = new Node("Canvas") { new Canvas() };
        scene.Add(Canvas);
        Log.Written += Messages.Add;
    }

    /// <summary>
    /// Static, so one font serves several hosts, and a test that altered it would affect later
    /// ones.
    /// </summary>
    public static GlyphoraFont Regular { get; } = GlyphoraFont.CreateFontAsset(File.ReadAllBytes(TestFonts.Regular))!;
    public static GlyphoraFont Bold { get; } = GlyphoraFont.CreateFontAsset(File.ReadAllBytes(TestFonts.Bold))!;

    public Node Canvas { get; }
    public Scene Scene => scene;
    public List<LogEntry> Messages { get; } = [];

    public Glyphora Add(string text, float width = 400, float height = 100, float size = 40)
    {
        var added = new Glyphora { Text = text, Font = Regular, FontSize = size };
        Canvas.Add(new Node("Text", rect: UiRect.Box(width, height)) { added });
        return added;
    }

    public void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++) host.Step();
    }

    public Picture Draw()
    {
        // A frame runs first, so that recent changes are in the picture.
        Step();
        FrameRenderer.Draw(host.Loop.CameraRendering.Run);
        return Picture.OfScreen();
    }

    public void Dispose()
    {
        Log.Written -= Messages.Add;
        // Walks a copy, since destroying a root may change scene.Roots during the loop.
        foreach (var root in scene.Roots.ToArray()) root.DestroyNow();
        GlyphAtlas.DisposeInstances();
        GlyphTransformTable.DisposeTable();
        SystemFont.Disabled = false;
        host.Step();
        host.Dispose();
        gpu.Dispose();
    }
}
