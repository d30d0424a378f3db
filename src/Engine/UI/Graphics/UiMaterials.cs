using Zarnock.Engine.Drawing;

namespace Zarnock.Engine.UI;

/// <summary>The materials that the graphics here share.</summary>
public static class UiMaterials
{
    /// <summary>A picture times the vertex colour.</summary>
    public static Material Default => field ??= Create("UI/Default");

    /// <summary>Rounded rectangles, borders and shadows: see <see cref="Shape"/>.</summary>
    public static Material Shape => field ??= Create("UI/Shape");

    static Material Create(string shader) =>
        new(Shader.Find(shader) ?? throw new InvalidOperationException($"The shader \"{shader}\" is missing."));
}
