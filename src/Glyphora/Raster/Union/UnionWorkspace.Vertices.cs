/*
 * Gives points within VertexTol of each other one index, and lets indices be merged afterwards.
 * AddVertex searches the cells and stores a point only if none matches, while Union and Find keep
 * the merged groups.
 */
using System.Runtime.InteropServices;

namespace Halvane;

// Points that belong together, found through the cells they lie in.
partial class UnionWorkspace
{
    readonly List<UnionPoint> vertices = [];
    readonly List<int> vertexParent = [];
    /// <summary>The latest vertex of each cell; each names the one before.</summary>
    readonly Dictionary<(int X, int Y), int> vertexCells = [];
    readonly List<int> nextInCell = [];
    /// <summary>Vertices before this one are crossings.</summary>
    int junctionCount;

    int AddVertex(UnionPoint point)
    {
        int x = (int)Math.Floor(point.X / VertexCell), y = (int)Math.Floor(point.Y / VertexCell);
        // A cell is four tolerances wide, so the neighbours suffice: x = 0.000045 lies in cell 1
        // and x = 0.000038 in cell 0, yet they are one vertex.
        for (var cellY = y - 1; cellY <= y + 1; cellY++)
            for (var cellX = x - 1; cellX <= x + 1; cellX++)
                for (var known = vertexCells.GetValueOrDefault((cellX, cellY), -1); known >= 0; known = nextInCell[known])
                    if (UnionPoint.DistanceSquared(vertices[known], point) <= VertexTolSquared) return known;

        var vertex = vertices.Count;
        vertices.Add(point);
        vertexParent.Add(vertex);
        ref var latest = ref CollectionsMarshal.GetValueRefOrAddDefault(vertexCells, (x, y), out var exists);
        nextInCell.Add(exists ? latest : -1);
        latest = vertex;
        return vertex;
    }

    int Find(int vertex)
    {
        while (vertexParent[vertex] != vertex) vertex = vertexParent[vertex] = vertexParent[vertexParent[vertex]];
        return vertex;
    }

    /// <summary>
    /// The group of a keeps its representative, whose position WriteOutput uses for both.
    /// </summary>
    void Union(int a, int b) => vertexParent[Find(b)] = Find(a);
}
