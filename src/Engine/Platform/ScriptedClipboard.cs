namespace Zarnock.Engine.Platform;

/// <summary>A clipboard of its own, apart from the machine's.</summary>
public sealed class ScriptedClipboard : IClipboard
{
    IReadOnlyList<ClipboardOffer> m_offers = [];

    public bool IsOurs { get; private set; }

    public string MarkedText { get; set; } = "";

    public IReadOnlyList<string> Types => [.. m_offers.Select(o => o.Type)];

    public bool Has(string type) => m_offers.Any(o => o.Type == type);

    public byte[]? Get(string type) => m_offers.FirstOrDefault(o => o.Type == type)?.Make();

    public void Set(params IReadOnlyList<ClipboardOffer> offers) => (m_offers, IsOurs) = (offers, true);

    /// <summary>Copies something as another program would.</summary>
    public void SetByOthers(params IReadOnlyList<ClipboardOffer> offers) => (m_offers, IsOurs) = (offers, false);

    public void Clear() => (m_offers, IsOurs) = ([], false);
}
