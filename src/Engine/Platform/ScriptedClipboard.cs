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

    /// <summary>Refuses to take so many types at once, or more.</summary>
    public int RefusedTypes { get; set; } = int.MaxValue;

    public bool Set(params IReadOnlyList<ClipboardOffer> offers)
    {
        if (offers.Count >= RefusedTypes) return false;
        (m_offers, IsOurs) = (offers, true);
        return true;
    }

    /// <summary>Copies something as another program would.</summary>
    public void SetByOthers(params IReadOnlyList<ClipboardOffer> offers) => (m_offers, IsOurs) = (offers, false);

    public void Clear() => (m_offers, IsOurs) = ([], false);
}
