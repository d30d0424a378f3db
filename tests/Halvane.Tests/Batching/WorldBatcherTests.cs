/*
 * Checks how WorldBatcher gathers the quads of many sources into shared meshes. Add puts a Source
 * into the scene, activates it and captures its pieces; Flush then brings the meshes up to date,
 * and the tests look at the MeshRenderers found in the scene. A source that changes its pieces
 * must be captured again before the next Flush. The fixture's batcher aims at 100 vertices for a
 * mesh, and a quad has four.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;

namespace Halvane.Tests.Batching;

public sealed class WorldBatcherTests : IDisposable
{
    readonly GameHost host = new();
    readonly Scene scene = new("World");
    readonly WorldBatcher batcher = new(100);
    readonly Material material = new(Shader.Find("Halvane/World")!);

    public void Dispose() => host.Dispose();

    Source Add(params (int Sequence, int Quads)[] pieces)
    {
        var source = new Source { pieces = pieces, material = material };
        scene.Add(new Node("Source") { source });
        batcher.Activate(source);
        batcher.Capture(source);
        return source;
    }

    /// <summary>
    /// Reading it flushes first, then gives vertices/submeshes for each mesh, as in "80/1 60/1".
    /// </summary>
    string Meshes
    {
        get
        {
            batcher.Flush();
            return string.Join(' ', Scene.FindAll<MeshRenderer>().Select(one => $"{one.Mesh!.VertexCount}/{one.Mesh.SubMeshCount}"));
        }
    }

    [Fact]
    public void Meshes_are_filled_up_to_their_size()
    {
        var first = Add((0, 15));
        var second = Add((0, 15));
        Add((0, 5));
        // The first two sources have 60 vertices each and do not fit together into 100. The third
        // has 20 and joins the first, which makes 80.
        Assert.Equal("80/1 60/1", Meshes);
        second.pieces = [(0, 15), (1, 200)];
        batcher.Capture(second);
        // The second source now has 60 + 800 vertices. That is far over 100, yet a source is not
        // divided, so it fills one mesh alone.
        Assert.Equal("80/1 860/1", Meshes);
        batcher.Deactivate(first);
        second.DestroyNow();
        Assert.Equal("20/1", Meshes);
        // A target that is too small is raised to 64.
        Assert.Equal(64, new WorldBatcher(3).ShardTargetVertexCount);
    }

    [Fact]
    public void The_room_that_a_source_leaves_in_a_mesh_is_filled_again()
    {
        var first = Add((0, 15));
        Add((0, 5));
        batcher.Deactivate(first);
        Add((0, 15));
        // The 20 vertices that stayed and the 60 new ones share the mesh that is already there; no
        // second one is made.
        Assert.Equal("80/1", Meshes);
    }

    [Fact]
    public void Pieces_keep_their_place_while_they_come_in_order()
    {
        var source = Add((1, 1), (2, 1), (3, 2));
        // Collect now sends piece 2 as a bare marker, and the batcher has to keep its geometry
        // from the capture before.
        source.retained = 2;
        batcher.Capture(source);
        Assert.Equal([1, 2, 3], Geometry());
        source.pieces = [(2, 1), (9, 1)];
        // Piece 9 is marked as retained but was not captured before, so there is nothing to keep
        // and it drops out. Piece 2 is sent in full this time.
        source.retained = 9;
        batcher.Capture(source);
        Assert.Equal([2], Geometry());
        Assert.Throws<InvalidOperationException>(() => batcher.VisitGeometry(new Source(), _ => { }));

        IEnumerable<int> Geometry()
        {
            var found = new List<int>();
            batcher.VisitGeometry(source, segment => found.Add(segment.sequence));
            return found;
        }
    }

    [Fact]
    public void A_source_is_hidden_while_anybody_wants_that()
    {
        var source = Add((0, 1));
        batcher.Flush();
        var mesh = Scene.FindFirst<MeshRenderer>()!.Mesh!;
        // The x of the four corners runs from 0 to 3, so the quad is 3 wide.
        Assert.Equal(new Vector3(3, 0, 0), mesh.Bounds.Size);
        var (first, second) = (batcher.Suppress(source), batcher.Suppress(source));
        first.Dispose();
        // Disposing the same handle again must not count for the second one, so the source is
        // still hidden after the Flush.
        first.Dispose();
        batcher.Flush();
        // Index 1 is 1 while the quad shows. Hidden, its indices are 0 and the bounds are empty,
        // but the mesh itself stays and is used again below.
        Assert.Equal((0, default), (mesh.GetIndex(1), mesh.Bounds));
        second.Dispose();
        batcher.Flush();
        Assert.Equal((1, new Vector3(3, 0, 0)), (mesh.GetIndex(1), mesh.Bounds.Size));
    }

    [Fact]
    public void A_mesh_lies_in_the_nearest_group_that_sorts_its_sources()
    {
        var near = new SortingGroup();
        scene.Add(new Node("Far") { new SortingGroup(), new Node("Near") { near } });
        // Near lies inside Far, so both groups are above the source and the closer one is chosen.
        // Once it is disabled, the next one up takes the mesh.
        Add((0, 1)).Node.SetParent(near.Node);
        Assert.Equal("Near", Place());
        near.Enabled = false;
        Assert.Equal("Far", Place());

        string Place()
        {
            batcher.Flush();
            return Assert.Single(Scene.FindAll<MeshRenderer>()).Node.Parent!.Name;
        }
    }

    [Fact]
    public void What_stays_where_it_is_while_its_group_moves_is_drawn_there()
    {
        var group = new Node("Group") { new SortingGroup() };
        scene.Add(group);
        var source = Add((0, 1));
        source.Node.SetParent(group);
        batcher.Flush();
        group.Position = new(5, 0, 0);
        // Puts the source back to the origin after the group has taken it along. The mesh moves
        // with the group to 5, so within the mesh the quad has to start at -5.
        source.Node.Position = default;
        batcher.Flush();
        Assert.Equal(new Vector3(-5, 0, 0), Scene.FindFirst<MeshRenderer>()!.Mesh!.Bounds.Min);
    }

    /// <summary>
    /// A source whose geometry is a number of quads for each piece. The sorting, shadow and group
    /// values are the same for all sources, so these do not keep them out of a common mesh.
    /// </summary>
    sealed class Source : Component, IWorldBatchSource
    {
        public (int Sequence, int Quads)[] pieces = [];
        public Material? material;

        /// <summary>The piece that stays as it was.</summary>
        public int retained = -1;

        public int SortingLayerID => 0;
        public int SortingOrder => 0;
        public bool CastShadows => false;
        public int BatchGroupId => 0;
        public bool RenderSuppressed => false;
        public float Opacity => 1;

        public void Collect(List<BatchSegment> buffer)
        {
            foreach (var (sequence, quads) in pieces)
            {
                // A retained piece carries its sequence and no geometry. The others bring four
                // vertices and six indices for each quad, with quad i using the vertices from 4 *
                // i on.
                if (sequence == retained) buffer.Add(new() { sequence = sequence, retained = true });
                else buffer.Add(new()
                {
                    material = material, sequence = sequence, vertexCount = 4 * quads, triangleCount = 6 * quads,
                    vertices = [.. Enumerable.Range(0, 4 * quads).Select(i => new Vector3(i % 4, 0, 0))],
                    uvs0 = new Vector4[4 * quads], colors = new Color32[4 * quads],
                    triangles = [.. Enumerable.Range(0, quads).SelectMany(i => new[] { 4 * i, 4 * i + 1, 4 * i + 2, 4 * i + 2, 4 * i + 3, 4 * i })],
                });
            }
        }
    }
}
