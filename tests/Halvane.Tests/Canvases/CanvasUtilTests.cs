/*
 * Checks that CanvasUtil.GetOverlayContainer, asked from a nested canvas, puts one container per
 * name under the outermost node, last among its children and as large as the root.
 */
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane.Tests.Canvases;

public sealed class CanvasUtilTests
{
    [Fact]
    public void One_container_of_a_name_lies_over_the_whole_canvas()
    {
        using var host = new GameHost();
        var inner = new Canvas();
        var root = new Node("Root", rect: new()) { new Canvas(), new Node("Inner", rect: new()) { inner } };
        new Scene("Test").Add(root);

        var container = CanvasUtil.GetOverlayContainer(inner, "Overlay")!;
        // This newer sibling would lie behind the container in child order, so the second call has
        // to return the same container and move it to the end again.
        root.Add(new Node("Later", rect: new()));
        Assert.Same(container, CanvasUtil.GetOverlayContainer(inner, "Overlay"));
        Assert.Same(root.Children[^1], container.Node);
        Assert.Equal(root.Rect!.Size, container.Size);
    }
}
