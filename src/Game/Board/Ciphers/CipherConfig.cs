using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;

namespace Zarnock.Game.Board;

/// <summary>A set of pictures that stand for letters in place of numbers.</summary>
public sealed class CipherData
{
    public string CipherId { get; set; } = "";

    /// <summary>The first is that of number 1.</summary>
    public List<Sprite> CipherIcons { get; set; } = [];
    public Color InGameColor { get; set; } = Color.White;

    /// <summary>Anywhere but on the board.</summary>
    public Color ShopColor { get; set; } = Color.White;
    public Texture? CipherTexture { get; set; }
}

public sealed class CipherConfig : DataAsset
{
    List<CipherData> m_cipherDatas = [];
    string m_defaultCipherId = "default";

    /// <summary>Stands for plain numbers, as the empty id does.</summary>
    public string DefaultCipherId => m_defaultCipherId;

    /// <summary>An empty set for an id that there is not.</summary>
    public CipherData GetData(string id)
    {
        if (id.Length == 0) id = m_defaultCipherId;
        return m_cipherDatas.Find(data => data.CipherId == id) ?? new CipherData();
    }
}
