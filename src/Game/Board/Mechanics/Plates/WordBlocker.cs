using System.Globalization;
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Board;

/// <summary>A plate over a word, with the number of moves until it breaks.</summary>
public sealed class WordBlocker : UiComponent
{
    [Wired] internal UiRect m_root = null!, m_timerRoot = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;

    /// <summary>The second one shows the old number as it flies off.</summary>
    [Wired] internal Glyphora m_blockCounterText = null!, m_blockCounterTextAnim = null!;

    /// <summary>Seconds from breaking to being used again.</summary>
    internal float m_destroyDelay = 1.45f;
    internal float m_scaleOutValue = 1.9f, m_scaleOutDuration = 0.35f, m_fadeOutDuration = 0.35f;
    internal TweenEase m_scaleOutEase = TweenEase.OutQuad, m_fadeOutEase = TweenEase.OutQuad;

    WordController? m_wordController;
    WordBlockerGenerator? m_wordBlockerGenerator;
    Sequence? m_reduceBlockerSequence;

    /// <summary>How many moves it still holds; the word is free at 0, and no tap is held back by what still falls.</summary>
    public int BlockCounter
    {
        get;
        private set
        {
            field = value;
            m_canvasGroup.BlocksRaycasts = value > 0;
        }
    }

    /// <summary>Where the number stands.</summary>
    public UiRect TimerRoot => m_timerRoot;

    public void InitGenerator(WordBlockerGenerator generator) => m_wordBlockerGenerator = generator;

    public void Init(int counter, WordController word)
    {
        Tweens.Kill(this);
        m_wordController = word;
        word.WordBlocker = this;
        Node.SetParent(word.RectTransform.Node, keepWorldPlacement: false);
        Node.MoveLast();
        Rect.Stretch();
        (m_canvasGroup.Alpha, m_root.Node.LocalScale, m_root.Node.LocalRotation) = (1, Vector3.One, Quaternion.Identity);
        m_root.AnchoredPosition = Vector2.Zero;
        SetActive(true);
        SetBlockCounter(counter);
    }

    public void SetBlockCounter(int value)
    {
        BlockCounter = value;
        UpdateStatus();
    }

    public void ReduceCounter(int value)
    {
        if (BlockCounter < 1) return;
        m_reduceBlockerSequence?.Kill();
        var old = BlockCounter;
        BlockCounter -= value;
        m_blockCounterText.SetText(Number(BlockCounter));
        m_blockCounterTextAnim.SetText(Number(old));
        m_blockCounterTextAnim.Color = m_blockCounterTextAnim.Color.WithAlpha(1);
        m_blockCounterTextAnim.Node.LocalScale = Vector3.One;
        m_reduceBlockerSequence = new Sequence(this)
            .Append(m_blockCounterTextAnim.Node.ScaleTo(m_scaleOutValue, m_scaleOutDuration).SetEase(m_scaleOutEase))
            .Join(m_blockCounterTextAnim.FadeTo(0, m_fadeOutDuration).SetEase(m_fadeOutEase))
            .OnComplete(UpdateStatus);
    }

    public void UpdateStatus()
    {
        m_blockCounterText.SetText(Number(BlockCounter));
        m_blockCounterTextAnim.SetText("");
        if (BlockCounter < 1) DestroyBlocker();
    }

    /// <summary>The word is free at once; the pieces still fall.</summary>
    public void DestroyBlocker()
    {
        ForgetWord();
        Tweens.Kill(this);
        new Sequence(this)
            .Append(m_root.Node.ScaleTo(1.06f, 0.1f).SetEase(TweenEase.OutQuad))
            .Append(m_root.MoveYTo(-70, 0.45f).SetEase(TweenEase.InQuad))
            .Join(m_root.Node.LocalRotateTo(new Vector3(0, 0, -6), 0.45f))
            .Join(m_canvasGroup.FadeTo(0, 0.45f).SetEase(TweenEase.InQuad))
            .Insert(m_destroyDelay, () =>
            {
                DeInit();
                m_wordBlockerGenerator?.Remove(this);
            });
    }

    public void DeInit()
    {
        Tweens.Kill(this);
        ForgetWord();
        SetActive(false);
    }

    /// <summary>The word goes back to its pool with the board; the plate follows with its mechanic.</summary>
    public void Deinit()
    {
        BlockCounter = 0;
        SetActive(false);
    }

    public void SetActive(bool isActive) => m_root.Node.ActiveSelf = isActive;

    protected override void OnDestroyed() => Tweens.Kill(this);

    void ForgetWord()
    {
        if (m_wordController?.WordBlocker == this) m_wordController.WordBlocker = null;
        m_wordController = null;
    }

    static string Number(int value) => value.ToString(CultureInfo.InvariantCulture);
}
