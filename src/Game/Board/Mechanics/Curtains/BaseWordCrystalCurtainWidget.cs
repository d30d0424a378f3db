/*
 * Gives crystal curtains their common base: a coloured border and a line of items. Subclasses
 * decide in SetKeysCount what the items are and can call LayOutItems to space them.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Board;

/// <summary>A frame around a word with a row of keys, or of slots for them.</summary>
public abstract class BaseWordCrystalCurtainWidget : BaseWordCurtainWidget
{
    [Wired] internal UiRect m_itemsContainer = null!;
    [Wired] internal ManualLineLayoutGroup m_manualLayoutGroup = null!;
    [Wired] internal Shape m_borderImage = null!;
    [Wired] internal CanvasGroup m_borderGroup = null!;

    [Inject] readonly WordCurtainConfig m_wordCurtainConfig = null!;

    public override EWordCurtainType Type => EWordCurtainType.Crystal;

    public override void Initialize(WordController word, SymbolsConfig symbolsConfig)
    {
        // Set on each Initialize, so a border that was faded out is visible again.
        m_borderGroup.Alpha = 1;
        base.Initialize(word, symbolsConfig);
    }

    public abstract void SetKeysCount(int count);

    /// <param name="index">The curtain's place among those of its board.</param>
    public virtual void SetVisualIndex(int index)
    {
        // The looks repeat: with 3 of them, index 4 takes look 1. The list must not be empty, as
        // the remainder by 0 throws.
        var looks = m_wordCurtainConfig.CrystalWordCurtainVisualDataList;
        UpdateVisualData(looks[index % looks.Count]);
    }

    public virtual void UpdateVisualData(CrystalWordCurtainVisualData data) => m_borderImage.BorderColor = data.BorderColor;

    protected void LayOutItems(float spacing)
    {
        m_manualLayoutGroup.Spacing = spacing;
        // Follows the new spacing, so that the items are placed by it.
        m_manualLayoutGroup.Recalculate();
    }
}
