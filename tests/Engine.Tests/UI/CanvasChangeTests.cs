/*
 * Looks for stale state in the canvas: nodes that were changed step by step must end up looking
 * just like nodes built that way from the start. For each seed two plans are drawn. The second is
 * built afresh and described as text by Look; then the first is built, turned into the second in
 * random order with frames in between, and described too. Both texts must be equal. A Plan holds
 * the wanted tree and parts, and its Join, Changes and Place apply them, with Place last.
 */
using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Engine.Tests.UI;

/// <summary>Nodes on a canvas that become others at random, bit by bit, and are compared with new ones.</summary>
public sealed class CanvasChangeTests : IDisposable
{
    const int Count = 7;

    /// <summary>What can be on a node, and how it is set to one of four numbers.</summary>
    static readonly (Func<Component> Create, Action<Component, int> Set)[] s_parts =
    [
        Part<Image>((image, number) => (image.Color, image.IsMaskable) = (new(number / 4f, 0.5f, 1), number != 2)),
        Part<StencilMask>((mask, number) => mask.ShowsGraphic = number % 2 == 0),
        Part<RectMask>((_, _) => { }),
        Part<CanvasGroup>((group, number) => group.Alpha = number / 3f),
        Part<RowLayout>((row, number) => (row.ControlsWidth, row.ControlsHeight, row.Spacing, row.ExpandsWidth) = (true, true, number, number == 2)),
        Part<SizeFitter>((fitter, number) => fitter.Width = number % 2 == 0 ? SizeFit.Preferred : SizeFit.None),
        Part<LayoutElement>((element, number) => (element.MinWidth, element.PreferredHeight, element.IgnoresLayout) = (10 + 10 * number, 20, number == 3)),
        Part<Canvas>((_, _) => { }),
    ];

    readonly TestCanvas m_canvas = new();

    public void Dispose() => m_canvas.Dispose();

    /// <summary>
    /// Wraps the typed setter so that parts of different types fit into one array. The cast holds
    /// because a setter only gets a part that was made by, or has the same type as, its own Create.
    /// </summary>
    static (Func<Component>, Action<Component, int>) Part<T>(Action<T, int> set) where T : Component, new() => (static () => new T(), (part, number) => set((T)part, number));

    [Fact]
    public void Nodes_look_as_if_they_had_never_been_others()
    {
        for (var seed = 0; seed < 1000; seed++)
        {
            // All chance in a round comes from this one source, so the seed in the message is
            // enough to repeat a failure.
            var random = new Random(seed);
            var (before, after) = (Plan.Draw(random), Plan.Draw(random));
            var fresh = Build(after);
            var expected = Look(fresh);
            // Both sets live under the same canvas root, so the first goes before the second
            // comes.
            fresh[0].DestroyNow();

            var nodes = Build(before);
            m_canvas.Step();
            // Puts the nodes flat under the first one, so they pass through a third arrangement
            // before Join gives them the planned parents.
            for (var i = 1; i < Count; i++) nodes[i].SetParent(nodes[0]);
            after.Join(nodes);
            // The sort by random keys shuffles the actions. It collects all of them before the
            // first runs, so the draws for the frames below come after those for the order.
            foreach (var act in after.Changes(nodes).OrderBy(_ => random.Next()))
            {
                act();
                // A frame after about every fourth change lets the canvas work on states that are
                // only half changed, where leftovers are most likely to arise.
                if (random.Next(4) == 0) m_canvas.Step();
            }
            after.Place(nodes);
            var actual = Look(nodes);
            nodes[0].DestroyNow();
            Assert.True(expected == actual, $"Seed {seed}:\n{actual}\nand not\n{expected}");
        }
    }

    Node[] Build(Plan plan)
    {
        Node[] nodes = [.. Enumerable.Range(0, Count).Select(i => new Node($"{i}", rect: UiRect.Box(10, 10)))];
        plan.Join(nodes);
        foreach (var act in plan.Changes(nodes)) act();
        plan.Place(nodes);
        // The nodes join the canvas only when they are complete, so a fresh set goes through none
        // of the half-changed states.
        m_canvas.Root.Add(nodes[0]);
        return nodes;
    }

    string Look(Node[] nodes)
    {
        m_canvas.Step(3);
        // Leaves out nodes without a renderer and renderers that draw nothing: no depth, culled,
        // or an empty mesh.
        var drawn = nodes.Select(node => node.GetComponent<CanvasRenderer>()).Where(renderer => renderer is { Depth: >= 0, Cull: false, Mesh.IndexCount: > 0 });
        // Depth serves only to order the lines and isn't written, so two sets match if they are
        // drawn in the same order. The vertices go in as raw bytes, so the smallest difference in
        // a mesh shows, while places are rounded to a tenth.
        return string.Join('\n', [
            .. nodes.Select(node => $"{node.Name} at {node.LocalPosition:0.#}, {node.Rect!.Size:0.#}"),
            .. drawn.OrderBy(renderer => renderer!.Depth).Select(renderer => $"{renderer!.Node.Name} drawn with {renderer.GetMaterial()!.Name}, {renderer.HasPopInstruction}, "
                + $"{renderer.InheritedAlpha:0.##} in {(renderer.HasRectClipping ? renderer.ClipRect : null)}: {Convert.ToHexString(renderer.Mesh.GetVertices())}"),
        ]);
    }

    /// <summary>For each node its parent, whether it is active, its place, and for each part a number or none.</summary>
    sealed record Plan(int[] Parents, bool[] AreActive, Rect[] Places, (int? Number, bool IsEnabled)[][] Parts)
    {
        /// <summary>
        /// The parent has a lower number than its child, so the tree has no cycles. Node 0 gets the
        /// parent 0 too, but Join leaves it out. It is also always active, as otherwise nothing
        /// would be seen.
        /// </summary>
        public static Plan Draw(Random random) => new(
            [.. Enumerable.Range(0, Count).Select(i => random.Next(i))],
            [.. Enumerable.Range(0, Count).Select(i => i == 0 || random.Next(6) > 0)],
            [.. Enumerable.Range(0, Count).Select(_ => new Rect(random.Next(-60, 60), random.Next(-30, 30), random.Next(1, 5) * 30, random.Next(1, 5) * 20))],
            [.. Enumerable.Range(0, Count).Select(_ => s_parts.Select(part => DrawPart(random, isCommon: part == s_parts[0])).ToArray())]);

        /// <summary>
        /// Null means that the node lacks the part. The first part in the list, the image, is on
        /// every node so that there is something to draw; each other one comes up about once in
        /// five.
        /// </summary>
        static (int?, bool) DrawPart(Random random, bool isCommon) => (isCommon || random.Next(5) == 0 ? random.Next(4) : null, random.Next(5) > 0);

        /// <summary>In any order, they make the nodes what is planned.</summary>
        public IEnumerable<Action> Changes(Node[] nodes)
        {
            for (var n = 0; n < Count; n++)
            {
                // The actions run after the loop has moved on, and they would all share n, which
                // is then Count. The copy gives each its own node.
                var node = n;
                yield return () => nodes[node].ActiveSelf = AreActive[node];
                for (var p = 0; p < s_parts.Length; p++)
                {
                    var ((create, set), (number, isEnabled)) = (s_parts[p], Parts[node][p]);
                    yield return () =>
                    {
                        // Made anew each time, if only to learn the type to look for. It is put on
                        // the node just when no part of exactly that type is there; otherwise the
                        // known part is kept and set, which is what the test is after.
                        var wanted = create();
                        var part = nodes[node].Components.FirstOrDefault(known => known.GetType() == wanted.GetType());
                        // Removes the part at once and not at the end of the frame, so a later
                        // action or look doesn't meet it.
                        if (number is null) part?.DestroyNow();
                        else
                        {
                            if (part is null) nodes[node].Add(part = wanted);
                            set(part, number.Value);
                            part.Enabled = isEnabled;
                        }
                    };
                }
            }
        }

        public void Join(Node[] nodes)
        {
            for (var i = 1; i < Count; i++)
            {
                nodes[i].SetParent(nodes[Parents[i]]);
                // Siblings then stand in the order of their numbers whatever order they had
                // before, which matters because they are drawn in the order of the tree.
                nodes[i].MoveLast();
            }
        }

        /// <summary>After all else: a layout moves what it holds.</summary>
        public void Place(Node[] nodes)
        {
            for (var i = 0; i < Count; i++)
            {
                var rect = nodes[i].Rect!;
                (rect.AnchorMin, rect.AnchorMax, rect.SizeDelta, rect.AnchoredPosition) = (Anchor.Center, Anchor.Center, Places[i].Size, Places[i].Position);
                nodes[i].LocalScale = Vector3.One;
                // The new values may undo what a layout had set, so the layout is asked to run
                // again in the next frame.
                Layout.Mark(rect);
            }
        }
    }
}
