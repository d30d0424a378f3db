using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Board;

/// <summary>
/// One character on the board: its letter above a line, and its number below. What it holds is in its <see cref="Data"/>; the view may show
/// something else for a moment, such as a wrong letter that is still shaking its head.
/// </summary>
public partial class CellController : UiComponent
{
    [Wired] internal CellAnimationController m_animationController = null!;
    [Wired] internal UiRect m_animatedRoot = null!;
    [Wired] internal Glyphora m_value = null!;
    [Wired] internal CipherController m_cipherController = null!;
    [Wired] internal Graphic m_line = null!;
    [Wired] internal Button m_button = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal CellSelectorController m_cellMainSelectorController = null!, m_cellSecondarySelectorController = null!;
    [Wired] internal CanvasGroup m_selectedCellImage = null!, m_wrongCellImage = null!;
    internal float m_lineStartAlpha = 0.3f;

    /// <summary>The number of a letter that is solved everywhere goes after it was last looked at.</summary>
    internal TweenFadeParameters m_decryptFadeParameters = new TweenFadeParameters().Lasting(0.25f, TweenEase.InQuad, delay: 0.2f);

    [Inject] readonly FieldParametersProvider m_fieldParametersProvider = null!;
    [Inject] readonly VibrationController m_vibrationController = null!;
    [Inject] readonly IPellorPaletteModule m_pellorPaletteModule = null!;
    [Inject] readonly FieldSizeController m_fieldSizeController = null!;

    BaseFieldController m_fieldController = null!;
    CellPaletteVisualData m_currentCellVisualData = new();
    FieldAnimationParameters m_animationParameters = new();
    SymbolsConfig? m_symbolsConfig;
    CellSelectionStatus m_cellSelectionStatus;
    Sequence? m_endMoveAnimation, m_blockerDestroyAnimation;
    Tween? m_readAnimation;

    /// <summary>Stays with the letter for the rest of the level. Null for those that take the colours of the palette.</summary>
    Color? m_ownColor;

    public CellData Data { get; set; } = null!;
    public WordController Word { get; private set; } = null!;
    public SymbolType CurrentSymbolType { get; private set; }

    /// <summary>Its word is shown as one text instead.</summary>
    public bool IsLongWordCell => CurrentSymbolType == SymbolType.LongWord;

    /// <summary>The number is hidden for the rest of the level.</summary>
    public bool IsHideCellIndex { get; set; }

    public UiRect Transform => Rect;
    public UiRect AnimatedRoot => m_animatedRoot;
    public UiRect SymbolTransform => m_value.Rect;
    public UiRect IndexTransform => m_cipherController.Transform;
    public CanvasGroup CanvasGroup => m_canvasGroup;
    public CipherController CipherController => m_cipherController;

    /// <param name="cellUserData">What was saved of the cell, if the level goes on.</param>
    public virtual void Init(int index, EncryptedSymbolData symbolData, WordController wordController, CellUserData? cellUserData)
    {
        IndexTransform.Node.LocalScale = SymbolTransform.Node.LocalScale = Vector3.One;
        InitInternal(index, symbolData, symbolData.Encrypted ? "" : symbolData.Symbol, wordController, cellUserData);
    }

    protected virtual void InitInternal(
        int index, EncryptedSymbolData encryptedSymbolData, string value, WordController wordController, CellUserData? cellUserData)
    {
        UpdateCellVisual();
        // A hidden letter is empty at first, and counts as one.
        var isLetter = AlphabetProvider.Contains(value);
        m_animationParameters = m_fieldParametersProvider.GetAnimationParameters();
        Word = wordController;
        m_button.Clicked += OnCellClick;
        SymbolTransform.Node.LocalRotation = Quaternion.Identity;
        m_line.Node.ActiveSelf = isLetter;
        m_line.Color = m_currentCellVisualData.LineColor;
        m_cipherController.SetActive(isLetter);
        m_cipherController.SetColorAlpha(1);

        var isCompleted = !encryptedSymbolData.Encrypted;
        if (cellUserData is not null) (value, isCompleted) = (cellUserData.Value, cellUserData.IsCompleted);
        Data = new CellData(index, encryptedSymbolData, new SymbolData(index, encryptedSymbolData.Symbol, isCompleted)) { Value = value };
        UpdateEncryptedSymbolData(encryptedSymbolData);
        SetValue(ChangeType.View, value);
    }

    public void Bind(BaseFieldController fieldController) => m_fieldController = fieldController;

    /// <summary>Takes the colours of the level.</summary>
    public virtual void UpdateCellVisual()
    {
        m_currentCellVisualData = m_pellorPaletteModule.GetCurrentVisualConfig()?.CellVisualData ?? new();
        m_value.Color = m_currentCellVisualData.EnteredCellColor;
        m_cipherController.OverrideInGameColor(m_currentCellVisualData.DefaultIndexColor);
        m_animationController.Initialize(m_currentCellVisualData);
    }

    public virtual void UpdateSize(SymbolsConfig symbolsConfig)
    {
        m_symbolsConfig = symbolsConfig;
        var config = symbolsConfig.GetConfig(Data.SymbolData.ResultValue);
        m_line.Rect.AnchoredPosition = symbolsConfig.LinePosition;
        m_line.Rect.SizeDelta = m_line.Rect.SizeDelta with { X = config.Size.X * LineShare };
        m_value.HorizontalAlignment = config.GlyphoraHorizontalAlignment;
        m_value.FontSize = symbolsConfig.SymbolFontSize;
        m_cipherController.SetSizeData(symbolsConfig);
        SymbolTransform.Node.LocalScale = Vector3.One;
        SymbolTransform.AnchoredPosition = symbolsConfig.SymbolPosition;
        Rect.SizeDelta = config.Size;
        m_animationController.SetSymbolsConfig(symbolsConfig);
    }

    public virtual void UpdateCipher(bool useZeros) => m_cipherController.SetZerosDisplay(useZeros);

    public void UpdateEncryptedSymbolData(EncryptedSymbolData symbolData)
    {
        m_cipherController.Init(symbolData.Index, inGame: true);
        m_animationController.m_chiperSource = m_cipherController.Source;
        Data.EncryptedSymbolData = symbolData;
    }

    public void SetFont(GlyphoraFont? font) => m_value.Font = font;

    public virtual void SetLongWordStatus(bool enable) => CurrentSymbolType = enable ? SymbolType.LongWord : SymbolType.Default;

    /// <summary>Before the cell goes back to its pool: nothing of this board may be seen on the next one, nor call back into it.</summary>
    public void DeInit()
    {
        m_endMoveAnimation?.Kill();
        m_blockerDestroyAnimation?.Kill();
        m_ownColor = null;
        m_animationController.Dispose();
        m_cipherController.DeInit();
        IsHideCellIndex = false;
        SetLongWordStatus(false);
        SetFont(m_fieldSizeController.GetGlyphoraFontAssetBySymbolType(SymbolType.Default));
        ForgetAttachments();
        SetHighlighting(false);
        SetViewCellIndex(true);
        m_button.Clicked -= OnCellClick;
        m_value.Color = m_currentCellVisualData.DefaultCellColor;
        m_line.Node.LocalScale = IndexTransform.Node.LocalScale = SymbolTransform.Node.LocalScale = Vector3.One;
        SymbolTransform.AnchoredPosition = Vector2.Zero;
        m_wrongCellImage.Alpha = 0;
        m_cellMainSelectorController.DeInitialize();
        m_cellSecondarySelectorController.DeInitialize();
        m_animationController.DeInitialize();
    }

    public void SetValue(ChangeType changeType, string value = "", bool byHint = false)
    {
        switch (changeType)
        {
            case ChangeType.View: break;
            case ChangeType.All: Data.Value = value; break;
            case ChangeType.SetToViewFromData: value = Data.Value; break;
            default: throw new ArgumentOutOfRangeException(nameof(changeType), changeType, null);
        }
        ShowText(value);
        if (byHint) Data.SymbolData.IsHint = true;
        if (Data.Value.Length == 0 || Data.EncryptedSymbolData is not { } symbol) return;
        if (Data.SymbolData.IsCompleted) m_value.Color = m_ownColor ?? m_currentCellVisualData.DefaultCellColor;
        m_cipherController.SetSymbol(symbol.Index);
    }

    /// <summary>A wrong letter is shaking its head.</summary>
    public bool IsShowingMistake => m_endMoveAnimation is { IsOver: false };

    /// <summary>The cell goes on blushing while letters come that don't count.</summary>
    public void RepeatMistake()
    {
        if (!IsShowingMistake) Shake(static () => { });
    }

    /// <summary>Takes away a wrong letter that is still seen.</summary>
    public bool TryEndMistake()
    {
        if (!IsShowingMistake) return false;
        StopEndMoveAnimation();
        SetValue(ChangeType.SetToViewFromData);
        return true;
    }

    /// <summary>Judges the letter that the cell holds. A wrong one is forgotten at once, though it is still seen.</summary>
    public void ProcessEndMove()
    {
        if (!Data.IsEncrypted) return;
        var symbol = Data.SymbolData;
        if (!symbol.IsCompleted && symbol.CurrentValue.Length > 0) symbol.IsNeedToPlayAnimation = true;
        if (symbol.CurrentValue == symbol.ResultValue) symbol.IsCompleted = true;
        else symbol.CurrentValue = "";
    }

    public bool IsCompleted() => !Data.IsEncrypted || Data.SymbolData.IsCompleted;

    public bool IsFullFilled() => !Data.IsEncrypted || Data.Value.Length > 0;

    /// <summary>Its letter is still to be found somewhere, with the help of its number.</summary>
    public bool HasSecret() => !m_fieldController.CheckLetterOnFieldCompleted(Data.SymbolData.ResultValue);

    /// <summary>It can take a letter.</summary>
    public bool IsSelectable() => !IsFullFilled() && !HasLockerOnCell();

    /// <summary>The cell's letter was solved by this move.</summary>
    public virtual void CompleteLetter() { }

    /// <summary>Hides a solved or given letter, for the player to find it again.</summary>
    public virtual void EncryptLetter()
    {
        if (!Forget()) return;
        if (!m_cellLockerController.HasLocker && !HasDynamicCipherBlocker) ShowCipher();
        SetValue(ChangeType.All);
    }

    /// <summary>Hides the letter before the player's eyes. Nothing is called back for what is no hidden letter.</summary>
    public virtual void PlayRemoveAnimation(Action? onComplete)
    {
        if (!Forget()) return;
        m_animationController.PlayAnimation(CellAnimationType.RemoveAfterRestart, onComplete: () =>
        {
            SetValue(ChangeType.All);
            if (!m_cellLockerController.HasLocker)
            {
                m_cipherController.ResetColor();
                FadeCipher(1, 0.233f);
            }
            SymbolTransform.AnchoredPosition = m_symbolsConfig?.SymbolPosition ?? default;
            SymbolTransform.Node.LocalScale = Vector3.One;
            onComplete?.Invoke();
        });
    }

    /// <summary>The letter is solved wherever it stands: nobody needs its number any more.</summary>
    public void DecryptLetter(bool immediately, bool selected)
    {
        if (IsLongWordCell) return;
        if (immediately)
        {
            m_cipherController.SetColorAlpha(0);
            return;
        }
        m_animationController.PlayAnimation(selected ? CellAnimationType.DecryptSelected : CellAnimationType.Decrypt);
        m_cipherController.FadeAnimation(m_decryptFadeParameters);
    }

    public void OnCellClick()
    {
        // The space after a word must not choose the cell again.
        EventSystem.Current?.Select(null);
        if (CellLockerController.HasLocker)
        {
            CellLockerController.PlayCantUse();
            return;
        }
        if (Word.HasLocker() || IsCompleted()) return;
        PlayCellSelectionVibrationFeedback();
        m_fieldController.ForgetTyping();
        m_fieldController.SelectCell(this, withFireEvent: true, focusOnCell: true);
    }

    public void SetSelected(CellSelectionStatus status)
    {
        m_cellSelectionStatus = status;
        var animation = status switch
        {
            CellSelectionStatus.PrimarySelected => CellAnimationType.Select,
            CellSelectionStatus.SecondarySelected => CellAnimationType.Reselection,
            CellSelectionStatus.Unselected => CellAnimationType.Deselect,
            _ => throw new ArgumentOutOfRangeException(nameof(status), status, null),
        };
        m_animationController.PlayAnimation(animation);
        FogWidget?.SetSelectedState(status != CellSelectionStatus.Unselected);
        if (status == CellSelectionStatus.Unselected) EventCurrency?.SetDeselectState();
        else EventCurrency?.PlaySelectAnimation();
    }

    public CellSelectorController? GetSelector(CellSelectionStatus status) => status switch
    {
        CellSelectionStatus.PrimarySelected => m_cellMainSelectorController,
        CellSelectionStatus.SecondarySelected => m_cellSecondarySelectorController,
        _ => null,
    };

    /// <summary>Marks the cell as one with the same number as the selected one.</summary>
    public void SetHighlighting(bool isEnable)
    {
        var isHighlighted = isEnable && !IsLongWordCell;
        m_cellSecondarySelectorController.SetSelected(isHighlighted);
        m_selectedCellImage.Alpha = isHighlighted ? 1 : 0;
        BombView?.SetHighlighting(isHighlighted);
    }

    public void EnableHighlightingByAnimation(bool instant)
    {
        if (instant) m_cellSecondarySelectorController.SetSelected(true);
        else m_cellSecondarySelectorController.EnableByAnimation();
    }

    public void SetCipherActive(bool isActive) => m_cipherController.SetActive(isActive);

    public void SetViewCellIndex(bool enable)
    {
        m_line.Node.ActiveSelf = enable;
        m_cipherController.SetActive(enable);
    }

    public void SetViewCipherIndex(bool enable)
    {
        m_cipherController.SetActive(enable);
        if (!enable) IsHideCellIndex = true;
    }

    public void ShowCipher()
    {
        m_cipherController.ResetColor();
        m_cipherController.SetColorAlpha(1);
    }

    public void FadeCipher(float targetAlpha, float duration, float delay = 0) => m_cipherController.Fade(targetAlpha, duration, delay);

    /// <summary>Gives the letter a colour that no palette and no animation changes for the rest of the level.</summary>
    public void SetColor(Color color)
    {
        m_ownColor = m_value.Color = color;
        m_animationController.SetLetterColorOverriden();
    }

    /// <summary>Shows what became of the letter that the cell got.</summary>
    public Sequence? PlayEndMoveAnimation(bool isCorrectCell, EndMoveData? endMoveData)
    {
        m_value.Color = m_ownColor ?? m_currentCellVisualData.EnteredCellColor;
        if (endMoveData is { IsAutoCorrection: true })
        {
            if (m_ownColor is not null) return m_endMoveAnimation;
            ShowText(endMoveData.UncorrectedLetter);
            Shake(() =>
            {
                ShowText(Data.SymbolData.ResultValue);
                m_animationController.PlayAnimation(CellAnimationType.Resolve, killPrevious: true);
            });
        }
        else if (isCorrectCell)
        {
            StopEndMoveAnimation();
            PlayCorrectLetterVibrationFeedback();
            var symbol = Data.SymbolData;
            m_animationController.PlayAnimation(
                symbol.ResolveType == CellAnimationType.None ? CellAnimationType.Resolve : symbol.ResolveType, symbol.IsHint, symbol.PlayCellAnimationVfx);
        }
        else
        {
            PlayWrongLetterVibrationFeedback();
            m_animationController.PlayAnimation(CellAnimationType.WrongLetter);
            if (m_ownColor is null) Shake(() => SetValue(ChangeType.SetToViewFromData));
            else SetValue(ChangeType.SetToViewFromData);
        }
        return m_endMoveAnimation;
    }

    public virtual void SetResolveType(CellAnimationType resolveType, bool ignoreIndexAnimation, bool playVfx)
    {
        Data.SymbolData.ResolveType = resolveType;
        Data.SymbolData.PlayCellAnimationVfx = playVfx;
        m_animationController.SetIgnoreCipherAnimation(ignoreIndexAnimation);
    }

    /// <summary>The letter was typed once more by a player who types along.</summary>
    public void PlayReadAnimation()
    {
        // A letter that hops already would come to rest where the second hop began.
        m_readAnimation?.Kill(complete: true);
        m_readAnimation = SymbolTransform.Node.PunchPosition(new(0, 10, 0), 0.2f, vibrato: 2);
    }

    public void PlayStartResolveWordAnimation() => m_animationController.PlayAnimation(CellAnimationType.ResolveWordStart);

    public void PlayEndResolveWordAnimation(Action? onComplete) => m_animationController.PlayAnimation(CellAnimationType.ResolveWordFinish, onComplete: onComplete);

    public void PlayResolveWordWithSingleLetterAnimation(Action? onComplete) =>
        m_animationController.PlayAnimation(CellAnimationType.ResolveWordWithSingleLetter, onComplete: onComplete);

    public void PlaySameCiphersCompletedAnimation(bool ignoreIndexAnimation, bool playVfx)
    {
        m_animationController.SetIgnoreCipherAnimation(ignoreIndexAnimation);
        m_animationController.PlayAnimation(CellAnimationType.SameCiphersHintCompleted, playVfx: playVfx);
    }

    public void PlayCellSelectionVibrationFeedback() => m_vibrationController.PlayVibration(VibrationTrigger.ManualCellSwitch);
    public void PlayCorrectLetterVibrationFeedback() => m_vibrationController.PlayVibration(VibrationTrigger.CorrectLetterInput);
    public void PlayWrongLetterVibrationFeedback() => m_vibrationController.PlayVibration(VibrationTrigger.WrongLetterInput);

    protected override void OnDestroyed()
    {
        m_endMoveAnimation?.Kill();
        m_blockerDestroyAnimation?.Kill();
    }

    /// <summary>How much of the cell's width its line takes.</summary>
    const float LineShare = 0.65f;

    /// <summary>The board shows capitals, whatever the text has.</summary>
    void ShowText(string value) => m_value.SetText(value.ToUpperInvariant());

    /// <summary>False for what the player can't find: signs, and words that are shown whole.</summary>
    bool Forget()
    {
        if (IsLongWordCell || Data is not { IsPunctuation: false, EncryptedSymbolData: { } symbol }) return false;
        Data.SymbolData.CurrentValue = "";
        Data.SymbolData.IsCompleted = false;
        symbol.Encrypted = true;
        return true;
    }

    void StopEndMoveAnimation()
    {
        m_endMoveAnimation?.Kill();
        m_endMoveAnimation = null;
        m_wrongCellImage.Alpha = 0;
    }

    /// <summary>The letter takes a colour, shakes its head and fades, on a cell that blushes with it.</summary>
    void Shake(Action onComplete)
    {
        StopEndMoveAnimation();
        var animation = m_animationParameters.InCorrectAnimation;
        m_endMoveAnimation = TweenAnimations.PlayIncorrectAnimation(m_value, default, animation);
        var fadeOut = (float)m_endMoveAnimation.Duration - animation.ColorOutDuration;
        m_endMoveAnimation
            .Insert(animation.StartDelay, m_wrongCellImage.FadeTo(1, animation.ColorInDuration))
            .Insert(fadeOut, m_wrongCellImage.FadeTo(0, animation.ColorOutDuration))
            .OnComplete(onComplete);
    }
}
