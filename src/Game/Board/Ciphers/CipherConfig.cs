using Zarnock.Engine.Assets;

namespace Zarnock.Game.Board;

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
