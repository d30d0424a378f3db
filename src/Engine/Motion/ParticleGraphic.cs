/*
 * Turns the live particles of a ParticleSystem into one quad each, all in a single mesh. The
 * effect's Changed event marks the vertices dirty, and PopulateMesh then reads the particles
 * afresh; nothing here moves or ages them.
 */
using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;

namespace Zarnock.Engine.Motion;

/// <summary>Draws the particles of an effect as one mesh.</summary>
sealed class ParticleGraphic : Graphic
{
    static Material? s_glow;

    readonly ParticleSystem m_effect;

    public ParticleGraphic(ParticleSystem effect)
    {
        m_effect = effect;
        RaycastTarget = false;
        effect.Changed += SetVerticesDirty;
    }

    public override Texture? MainTexture => m_effect.Settings.Sprite?.Texture;

    /// <summary>
    /// The glow material is made on first use and shared by all glowing effects.
    /// </summary>
    public override Material DefaultMaterial => m_effect.Settings.IsGlowing ? s_glow ??= MakeGlow() : base.DefaultMaterial;

    protected override void PopulateMesh(MeshBuilder mesh)
    {
        var settings = m_effect.Settings;
        var uv = settings.Sprite?.UvRect ?? new Rect(0, 0, 1, 1);
        var toNode = Matrix4x4.Identity;
        // Particles that stay in the world hold world positions, so the node's inverse matrix
        // brings their centres back.
        if (settings.StaysInWorld) Matrix4x4.Invert(Node.LocalToWorld, out toNode);
        foreach (ref readonly var particle in m_effect.Particles)
        {
            var lived = particle.Age / particle.Life;
            var color = particle.Color;
            // Taken from the effect, not its settings, because it can be replaced while playing.
            if (m_effect.ColorOverLife is { } colors) color *= colors.Evaluate(lived);
            var size = particle.Size * (settings.SizeOverLife?.Evaluate(lived) ?? 1);
            if (size <= 0 || color.A <= 0) continue;

            var center = settings.StaysInWorld ? Vector2.Transform(particle.Position, toNode) : particle.Position;
            var (sin, cos) = MathF.SinCos(particle.Angle * MathF.PI / 180);
            // Half extents: size 20 at angle 90 gives right (0, 10) and up (-10, 0).
            Vector2 right = new Vector2(cos, sin) * size / 2, up = new Vector2(-sin, cos) * size / 2;
            var bytes = (Color32)color;
            mesh.AddVertex(center - right - up, bytes, new(uv.XMin, uv.YMin));
            mesh.AddVertex(center - right + up, bytes, new(uv.XMin, uv.YMax));
            mesh.AddVertex(center + right + up, bytes, new(uv.XMax, uv.YMax));
            mesh.AddVertex(center + right - up, bytes, new(uv.XMax, uv.YMin));
            mesh.AddQuad();
        }
    }

    static Material MakeGlow()
    {
        var material = new Material(UiMaterials.Default) { Name = "Glow" };
        // A destination factor of one keeps what is behind in full and adds to it.
        material.SetInt(ShaderIds.DstBlend, (int)BlendFactor.One);
        return material;
    }
}
