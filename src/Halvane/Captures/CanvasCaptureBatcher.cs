/*
 * Joins runs of like draws into single draw calls without changing their order. Begin rewinds, Add
 * takes one draw at a time and either extends the last batch or opens another, and Record issues
 * the batches in sequence. Batch objects outlive a recording, so that the batch at the same place
 * next time can compare its new parts with those it joined before and keep its mesh. Batches that
 * a recording leaves over are disposed of in Record.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>Makes one draw of those that follow each other in one style. A joined mesh is kept until one of its parts changes.</summary>
sealed class CanvasCaptureBatcher : IDisposable
{
    readonly List<Batch> batches = [];
    readonly PropertyBlock properties = new();
    /// <summary>
    /// Batches from this index on still hold the parts and meshes of the last recording until they
    /// are reused or dropped.
    /// </summary>
    int count;

    /// <summary>
    /// Compared by value to tell whether a joined mesh still holds. The revision is part of it
    /// because a mesh can change its vertices and stay the same object.
    /// </summary>
    readonly record struct Part(Mesh Mesh, int SubMesh, int Revision);

    public void Begin() => count = 0;

    /// <param name="mesh">In the space of the root canvas.</param>
    /// <param name="revision">Another one whenever the mesh has changed.</param>
    /// <param name="subMesh">What is drawn of it.</param>
    /// <param name="style">How.</param>
    public void Add(Mesh mesh, int revision, int subMesh, in CanvasCaptureStyle style)
    {
        // Only the last batch is tried, since joining an earlier one would put this draw beneath
        // those in between.
        if (count == 0 || !batches[count - 1].Matches(style, mesh))
        {
            if (count == batches.Count) batches.Add(new());
            batches[count++].Begin(style);
        }
        batches[count - 1].Add(new(mesh, subMesh, revision));
    }

    public void Record(CommandList commands)
    {
        DropFrom(count);
        foreach (var batch in batches) batch.Record(commands, properties);
    }

    public void Dispose() => DropFrom(0);

    void DropFrom(int first)
    {
        for (var i = first; i < batches.Count; i++) batches[i].Dispose();
        batches.RemoveRange(first, batches.Count - first);
    }

    sealed class Batch : IDisposable
    {
        readonly List<Part> parts = [], combinedParts = [];
        readonly List<ushort> indices = [];
        CanvasCaptureStyle style;
        Mesh? combined;
        int vertices;

        /// <summary>A material of several passes draws all of a mesh before its next pass, and so can't share a draw.</summary>
        public bool Matches(in CanvasCaptureStyle other, Mesh mesh) =>
            style == other && other.Material.PassCount == 1 && vertices + mesh.VertexCount <= ushort.MaxValue
            && mesh.Layout.Equals(parts[0].Mesh.Layout);

        /// <summary>
        /// Leaves the joined mesh and the list of what is in it alone, for Combine to compare with.
        /// </summary>
        public void Begin(in CanvasCaptureStyle next)
        {
            (style, vertices) = (next, 0);
            parts.Clear();
        }

        public void Add(Part part)
        {
            parts.Add(part);
            // Counts the whole mesh even if one sub-mesh is drawn, because Combine copies all
            // vertices. Matches holds the sum of a joined batch to 65535, so its indices fit a
            // ushort.
            vertices += part.Mesh.VertexCount;
        }

        public void Record(CommandList commands, PropertyBlock properties)
        {
            style.Apply(properties);
            // A lone part is drawn from its own mesh, so one with too many vertices for ushort
            // indices never gets to Combine.
            var (mesh, subMesh) = parts is [var only] ? (only.Mesh, only.SubMesh) : (Combine(), 0);
            commands.Draw(mesh, Matrix4x4.Identity, style.Material, subMesh, properties: properties);
        }

        public void Dispose() => combined?.Dispose();

        Mesh Combine()
        {
            combined ??= new("Canvas capture batch") { HideFlags = HideFlags.HiddenAndNotSaved };
            if (CollectionsMarshal.AsSpan(parts).SequenceEqual(CollectionsMarshal.AsSpan(combinedParts))) return combined;

            combined.SetVertexCount(vertices, parts[0].Mesh.Layout);
            indices.Clear();
            var first = 0;
            foreach (var (mesh, subMesh, _) in parts)
            {
                mesh.GetVertices().CopyTo(combined.EditVertices(first, mesh.VertexCount));
                var run = mesh.SubMeshes[subMesh];
                // Indices move by the vertices already copied: after a part of 4 vertices, index 2
                // of the next becomes 6.
                for (var i = 0; i < run.IndexCount; i++) indices.Add((ushort)(first + mesh.GetIndex(run.FirstIndex + i)));
                first += mesh.VertexCount;
            }
            combined.SetIndexCount(indices.Count);
            combined.SetIndices(CollectionsMarshal.AsSpan(indices));
            combined.SetSubMesh(new(0, indices.Count));
            combinedParts.Clear();
            combinedParts.AddRange(parts);
            return combined;
        }
    }
}
