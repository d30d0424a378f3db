using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Play.Keyboard;

/// <summary>The keyboards of all languages.</summary>
public sealed class KeyboardConfig
{
    readonly KeyboardData[] m_keyboards = [];
    readonly KeyboardData m_defaultKeyboard = new();
    /// <summary>Leaves letters that stand on the board looking like all others.</summary>
    internal bool m_disableGreenKeys;

    public bool DisableGreenKeys => m_disableGreenKeys;
    public IReadOnlyList<KeyboardData> Keyboards => m_keyboards;

    public ITemplate<Keyboard> GetTemplate(SystemLanguage language) =>
        (Array.Find(m_keyboards, keyboard => keyboard.Language == language) ?? m_defaultKeyboard).KeyboardTemplate;
}

/// <summary>The keys of one language, row by row.</summary>
public sealed class KeyboardData
{
    public SystemLanguage Language { get; init; } = SystemLanguage.English;
    public string[] Rows { get; init; } = ["QWERTYUIOP", "ASDFGHJKL", "ZXCVBNM"];

    /// <summary>Always the same one, so that there is one pool for each language.</summary>
    public ITemplate<Keyboard> KeyboardTemplate => field ??= new KeyboardTemplate(Rows);
}
