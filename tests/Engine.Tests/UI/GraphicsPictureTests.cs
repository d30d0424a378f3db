/*
 * Draws the graphics template offscreen at 540 by 1166 and compares the result with a stored
 * picture, so a change in how it looks fails here.
 */
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Testing;

namespace Zarnock.Engine.Tests.UI;

public sealed class GraphicsPictureTests
{
    [Fact]
    public void Images_fills_masks_shapes_layouts_and_holes_look_as_stored()
    {
        using var gpu = Gpu.OpenOffscreen(540, 1166);
        using var host = new GameHost();
        new Scene("Test").Add(new Node { new Canvas(), new GraphicsTemplate().Create().Node });

        // The frame must be stepped before it is drawn.
        host.Step();
        FrameRenderer.Draw(static () => { });

        StoredPicture.Check(Picture.OfScreen(), "Graphics");
    }
}
