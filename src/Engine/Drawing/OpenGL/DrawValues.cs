/*
 * Resolves a property id to the first block that has it and reads the value from that block alone,
 * so a nearer block hides the farther ones entirely.
 */
namespace Zarnock.Engine.Drawing.OpenGL;

/// <summary>Where a draw's values come from, the nearest first: the draw, its material, the global ones, the shader's defaults.</summary>
readonly ref struct DrawValues(PropertyBlock device, PropertyBlock? draw, Material material)
{
    readonly PropertyBlock m_device = device, m_material = material.Properties, m_defaults = material.Shader.Source.Defaults;
    readonly PropertyBlock? m_draw = draw;

    public bool TryGet(int id, out PropertyKind kind, out ReadOnlySpan<float> numbers, out Texture? texture)
    {
        if (Find(id) is { } block) return block.TryGet(id, out kind, out numbers, out texture);
        kind = default;
        numbers = default;
        texture = null;
        return false;
    }

    /// <summary>
    /// The fallback counts only when no block has the id, defaults included; a stored 0 still wins.
    /// </summary>
    public int GetInt(int id, int fallback) => Find(id)?.GetInt(id) ?? fallback;

    PropertyBlock? Find(int id)
    {
        // Asked before even the draw's own block, so nothing set elsewhere can override a device
        // value.
        if (m_device.Has(id)) return m_device;
        if (m_draw is not null && m_draw.Has(id)) return m_draw;
        if (m_material.Has(id)) return m_material;
        if (Shader.Globals.Has(id)) return Shader.Globals;
        return m_defaults.Has(id) ? m_defaults : null;
    }
}
