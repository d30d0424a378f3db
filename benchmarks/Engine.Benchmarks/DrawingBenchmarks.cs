/*
 * Times drawing through an offscreen Gpu of 27 by 58 pixels in two ways. Still and Changing step a
 * GameHost whose canvas holds 1,500 images, so the work of the canvas is included. OneByOne
 * executes a command list that Open recorded once, so it measures the execution of 1,000 draws and
 * not their recording. Open goes through both ways once before anything is measured.
 */
using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Engine.Benchmarks;

/// <summary>What drawing costs the processor, with a real driver and a picture so small that filling it takes no time.</summary>
[MemoryDiagnoser]
[ShortRunJob]
public class DrawingBenchmarks
{
    readonly CommandList m_commands = new();
    Gpu m_gpu = null!;
    GameHost m_host = null!;
    Image[] m_images = [];

    [GlobalSetup]
    public void Open()
    {
        m_gpu = Gpu.OpenOffscreen(27, 58);
        m_host = new GameHost();
        var atlas = new Texture(64, 64);
        // The sprites repeat after eight: image 9 shows the same piece as image 1, the one at x =
        // 8.
        m_images = [.. Enumerable.Range(0, 1500).Select(i => new Image { Sprite = new Sprite(atlas, new(i % 8 * 8, 0, 8, 8)) })];
        var canvas = new Node("Canvas") { new Canvas() };
        for (var i = 0; i < m_images.Length; i++)
        {
            var rect = new UiRect { SizeDelta = new(20), AnchoredPosition = new(i % 40 * 25 - 500, i / 40 * 25 - 500) };
            canvas.Add(new Node("Image", rect: rect) { m_images[i] });
        }
        new Scene("Benchmark").Add(canvas);
        m_host.Step();
        Console.WriteLine($"// 1,500 images of one atlas take {Canvases.DrawCount} draws.");

        var material = new Material(UiMaterials.Default);
        m_commands.SetViewProjection(Matrix4x4.Identity, Matrix4x4.Identity);
        for (var i = 0; i < 1000; i++)
        {
            var mesh = new Mesh();
            // The vertices are all zero, so the three corners coincide and the triangle covers no
            // area.
            mesh.Set<float>(VertexLayout.Canvas(), new float[24], [0, 1, 2]);
            m_commands.Draw(mesh, Matrix4x4.Identity, material);
        }
        m_gpu.Execute(m_commands);
    }

    [GlobalCleanup]
    public void Close()
    {
        m_host.Dispose();
        m_gpu.Dispose();
    }

    [Benchmark(Description = "a frame of 1,500 still images")]
    public void Still() => m_host.Step();

    [Benchmark(Description = "a frame of 1,500 images, each of another colour than before")]
    public void Changing()
    {
        // Red goes from 1 to 0 and from 0 back to 1, so no image keeps the colour of the last
        // frame.
        foreach (var image in m_images) image.Color = new Color(image.Color.R == 1 ? 0 : 1, 1, 1);
        m_host.Step();
    }

    [Benchmark(Description = "1,000 meshes drawn one by one")]
    public void OneByOne() => m_gpu.Execute(m_commands);
}
