using System.Numerics;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Board;

/// <summary>What hangs over a word, or on a word that opens another one.</summary>
public abstract class BaseWordCurtainWidget : UiComponent
{
    internal PellorPaletteBinder[] m_paletteBinders = [];

    /// <summary>False for the custom measures of the board's size.</summary>
    protected bool m_useDefaultSizeSettings = true;
    protected SymbolsConfig m_symbolsConfig = null!;

    public WordController? WordController { get; private set; }
    public abstract EWordCurtainType Type { get; }

    /// <summary>The word can't be played.</summary>
    public abstract bool IsLocker { get; }
    public virtual bool IsUnlocked => false;
    public virtual bool CanGenerateEventCurrency => false;

    /// <summary>Its word is still covered, but all that opens it is on the way.</summary>
    public virtual bool IsOpening => false;

    public virtual void Initialize(WordController word, SymbolsConfig symbolsConfig)
    {
        Node.ActiveSelf = true;
        (WordController, m_symbolsConfig) = (word, symbolsConfig);
        word.CurtainWidget = this;
        Node.SetParent(word.RectTransform.Node, keepWorldPlacement: false);
        Node.LocalScale = Vector3.One;
        Rect.Stretch();
        UpdatePalette();
        UpdateSize(symbolsConfig);
    }

    public virtual void DeInitialize()
    {
        Tweens.Kill(this);
        if (WordController?.CurtainWidget == this) WordController.CurtainWidget = null;
        WordController = null;
    }

    public virtual WordCurtainSaveData? GetSaveData() => null;
    public virtual void Unlock(int amount) { }
    public virtual void PlayUnlockAnimation(Action? callback) { }

    /// <summary>Frees the word of an opening curtain at once.</summary>
    public virtual void FinishOpening() { }
    public virtual void UpdateSize(SymbolsConfig symbolsConfig) { }
    public void SetSettings(bool useDefaultSizeSettings) => m_useDefaultSizeSettings = useDefaultSizeSettings;

    public virtual void UpdatePalette()
    {
        foreach (var binder in m_paletteBinders) binder.UpdateBinder();
    }

    /// <summary>It rises over the words around it, as large as it is, but stays below what flies.</summary>
    public void MoveTo(UiRect flyLayer)
    {
        var (size, position) = (Rect.Size, Node.Position);
        (Rect.AnchorMin, Rect.AnchorMax, Rect.SizeDelta) = (Anchor.Center, Anchor.Center, size);
        Node.SetParent(flyLayer.Node);
        Node.Position = position;
        Node.MoveFirst();
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}

/// <summary>Lets a palette choose between the two sets of measures that a curtain has.</summary>
public sealed class WordCurtainBoolBinder(BaseWordCurtainWidget widget, string parameterId) : PellorPaletteBinder
{
    protected override void SetData() => widget.SetSettings(VisualConfig?.Find<BoolData>(parameterId)?.Value ?? false);
}
