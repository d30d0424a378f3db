using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Zarnock.Game.Screens;

/// <summary>How many materials of a shader are lent, and how many wait.</summary>
public readonly record struct MaterialPoolStats(Shader Shader, int ActiveCount, int PooledCount);

/// <summary>Lends materials to widgets that each need one of their own for a while. Their values stay as the last borrower left them.</summary>
public static class MaterialPool
{
    static readonly Dictionary<Shader, Stack<Material>> s_poolsByShader = [];
    static readonly Dictionary<Shader, int> s_activeCountByShader = [];

    public static Material Rent(Shader shader)
    {
        Material? material = null;
        if (s_poolsByShader.TryGetValue(shader, out var idle))
            while (!EngineObject.Exists(material) && idle.TryPop(out material)) { }
        s_activeCountByShader[shader] = s_activeCountByShader.GetValueOrDefault(shader) + 1;
        return EngineObject.Exists(material) ? material : new Material(shader);
    }

    /// <summary>Returning what is back already changes nothing: two widgets would share it.</summary>
    public static void Return(Material? material)
    {
        if (material is null) return;
        if (!s_poolsByShader.TryGetValue(material.Shader, out var idle)) s_poolsByShader[material.Shader] = idle = [];
        if (idle.Contains(material)) return;
        idle.Push(material);
        s_activeCountByShader[material.Shader] = Math.Max(s_activeCountByShader.GetValueOrDefault(material.Shader) - 1, 0);
    }

    public static List<MaterialPoolStats> GetStats() =>
        [.. s_poolsByShader.Keys.Union(s_activeCountByShader.Keys).Select(shader =>
            new MaterialPoolStats(shader, s_activeCountByShader.GetValueOrDefault(shader), s_poolsByShader.GetValueOrDefault(shader)?.Count ?? 0))];
}
