using System.Numerics;

namespace Zarnock.Engine.Drawing;

/// <summary>A shader with its values. Blending, stencil and depth test are values too: see <see cref="ShaderIds"/>.</summary>
public sealed class Material : EngineObject
{
    readonly PropertyBlock m_properties = new();
    readonly HashSet<string> m_keywords = [];
    Shader m_shader;
    uint m_variant;
    int m_globalKeywords = -1;

    public Material(Shader shader, string name = "") : base(name == "" ? shader.Name : name) => m_shader = shader;

    /// <summary>A copy with the same shader, values and keywords.</summary>
    public Material(Material source) : this(source.Shader, source.Name) => CopyPropertiesFrom(source);

    /// <summary>Values and keywords stay when the shader changes.</summary>
    public Shader Shader
    {
        get => m_shader;
        set
        {
            m_shader = value;
            m_globalKeywords = -1;
        }
    }

    public int PassCount => m_shader.PassCount;

    public IReadOnlyCollection<string> Keywords => m_keywords;

    /// <summary>Grows with each change of a value.</summary>
    public int Version => m_properties.Version;

    /// <summary>True when the shader declares the property, whether or not this material sets it.</summary>
    public bool HasProperty(int id) => m_shader.HasProperty(id);

    public void SetFloat(int id, float value) => m_properties.SetFloat(id, value);
    public void SetInt(int id, int value) => m_properties.SetInt(id, value);
    public void SetVector(int id, Vector4 value) => m_properties.SetVector(id, value);
    public void SetMatrix(int id, in Matrix4x4 value) => m_properties.SetMatrix(id, value);
    public void SetTexture(int id, Texture? value) => m_properties.SetTexture(id, value);

    public float GetFloat(int id) => Holder(id).GetFloat(id);
    public int GetInt(int id) => Holder(id).GetInt(id);
    public Vector4 GetVector(int id) => Holder(id).GetVector(id);
    public Matrix4x4 GetMatrix(int id) => Holder(id).GetMatrix(id);
    public Texture? GetTexture(int id) => Holder(id).GetTexture(id);

    /// <summary>Goes back to the shader's default value.</summary>
    public void Reset(int id) => m_properties.Remove(id);

    public void SetKeyword(string keyword, bool on)
    {
        if (on ? m_keywords.Add(keyword) : m_keywords.Remove(keyword)) m_globalKeywords = -1;
    }

    public bool IsKeywordOn(string keyword) => m_keywords.Contains(keyword);

    /// <summary>Takes over all values and keywords of another material, and drops its own.</summary>
    public void CopyPropertiesFrom(Material other)
    {
        if (other == this) return;
        m_properties.CopyFrom(other.m_properties);
        m_keywords.Clear();
        m_keywords.UnionWith(other.m_keywords);
        m_globalKeywords = -1;
    }

    internal PropertyBlock Properties => m_properties;

    /// <summary>All that decides how it draws, and what that was in the last picture.</summary>
    internal (int Version, uint Variant, int Shader) State => (Version, Variant, m_shader.InstanceId);
    internal (int Version, uint Variant, int Shader) ShownState { get; set; }

    /// <summary>One bit for each of the shader's keywords that is on, here or globally.</summary>
    internal uint Variant
    {
        get
        {
            if (m_globalKeywords == ShaderKeywords.Version) return m_variant;
            m_globalKeywords = ShaderKeywords.Version;
            m_variant = 0;
            var known = m_shader.Source.Keywords;
            for (var i = 0; i < known.Count; i++)
                if (m_keywords.Contains(known[i]) || ShaderKeywords.IsGlobal(known[i])) m_variant |= 1u << i;
            return m_variant;
        }
    }

    PropertyBlock Holder(int id) => m_properties.Has(id) ? m_properties : m_shader.Source.Defaults;
}
