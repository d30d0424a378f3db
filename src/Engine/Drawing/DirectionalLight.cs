using System.Numerics;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Drawing;

/// <summary>
/// Light from far away, which shines the way its node looks. Of several that are enabled, the last one counts. Surfaces that take light keep their
/// colour where there is none. Nothing casts a shadow.
/// </summary>
public sealed class DirectionalLight : Component
{
    static readonly int s_direction = Shader.Id("_LightDirection"), s_color = Shader.Id("_LightColor"), s_ambient = Shader.Id("_AmbientLight");
    static readonly List<DirectionalLight> s_lights = [];

    public Color Color { get; set; } = Color.White;

    /// <summary>Reaches all surfaces alike, also those that look away.</summary>
    public Color Ambient { get; set; } = new(0.25f, 0.25f, 0.25f);

    protected override void OnEnabled()
    {
        s_lights.Add(this);
        Shine();
    }

    protected override void OnLateUpdate() => Shine();

    protected override void OnDisabled()
    {
        s_lights.Remove(this);
        if (s_lights is [.., var next]) next.Shine();
        else foreach (var id in (ReadOnlySpan<int>)[s_direction, s_color, s_ambient]) Shader.Globals.Remove(id);
    }

    void Shine()
    {
        if (s_lights[^1] != this) return;
        Set(s_direction, new(Vector3.Transform(Vector3.UnitZ, Node.Rotation), 0));
        Set(s_color, Color);
        Set(s_ambient, Ambient);
    }

    /// <summary>Only what changes has the picture drawn anew.</summary>
    static void Set(int id, Vector4 value)
    {
        if (!Shader.Globals.Has(id) || Shader.Globals.GetVector(id) != value) Shader.Globals.SetVector(id, value);
    }
}
