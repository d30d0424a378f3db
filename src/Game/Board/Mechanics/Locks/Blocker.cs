/*
 * Runs a lock that waits for one or two neighbours: its counts, its lights and its animations.
 * Init loads the counts and restores the looks of a reused lock, and TryUnlock takes one count off
 * for each solved neighbour. At zero the generator is told at once, while Release removes the lock
 * only after the pieces have flown apart. Unlock skips the counting, and m_unlockInProcess marks
 * the time in which the pieces fly.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Board;

/// <summary>Where a piece of a lock lands when the lock flies apart.</summary>
readonly record struct LockPiece(UiRect Rect, Vector2 Target, float Angle);

/// <summary>A lock on a cell, with a light for each neighbour that must be solved.</summary>
public sealed class Blocker : UiComponent, ICellLocker
{
    /// <summary>Rocks when the player taps the lock.</summary>
    [Wired] internal Node m_lockRoot = null!;

    /// <summary>The left one is first.</summary>
    internal Graphic[] m_circles = [];
    internal Graphic[] m_lockerImages = [];
    /// <summary>
    /// Their nodes need a CanvasGroup, which Init and FlyApart fetch without a check.
    /// </summary>
    internal LockPiece[] m_blockItems = [];

    internal Color m_lockColor = Kit.Plum, m_unlockColor = Kit.Gold, m_tutorialColor = Kit.Teal;
    internal string m_lockColorParameter = "lock_color", m_unLockColorParameter = "unlock_color", m_tutorialColorParameter = "lock_tutorial_color";

    internal float m_moveUp = 12, m_bounceScale = 1.6f, m_moveInDuration = 0.12f, m_moveOutDuration = 0.16f, m_changeColorDuration = 0.16f;
    /// <summary>
    /// The delay before removal, 0.6 s, outlasts the flight of 0.45 s; if it were shorter, the lock
    /// would vanish with its pieces in the air.
    /// </summary>
    internal float m_fadeCircleDuration = 0.15f, m_unlockDuration = 0.45f, m_delayForDespawn = 0.6f;
    internal float m_rotationAngleCantUse = 12, m_cantUseRotationDuration = 0.06f;
    internal int m_cantUseRotateCount = 4;

    [Inject] readonly IPellorPaletteModule m_pellorPaletteModule = null!;

    CellLockerGenerator? m_cellLockerGenerator;
    /// <summary>
    /// Where the pieces rest, in the order of m_blockItems. Null until the first Init.
    /// </summary>
    Vector2[]? m_itemPlaces;

    /// <summary>The last neighbour is solved, and the lock about to fly apart.</summary>
    bool m_unlockInProcess;

    public ECellLockerType LockerType => ECellLockerType.Lock;
    public UiRect Transform => Rect;

    /// <summary>How many neighbours it wanted at first.</summary>
    public int LockCount { get; private set; }

    /// <summary>How many it still wants.</summary>
    public int CurrentUnlockCount { get; private set; }
    public int CellIndex { get; private set; }

    /// <summary>The lights that are on.</summary>
    public List<int> UnlockIndexesList { get; private set; } = [];

    /// <summary>
    /// Call it before a lock can open: without a generator, opening tells nobody and Release
    /// removes nothing.
    /// </summary>
    public void Bind(CellLockerGenerator generator) => m_cellLockerGenerator = generator;

    public void Init(BlockerData data)
    {
        // A colour that the palette lacks keeps its present value.
        if (m_pellorPaletteModule.GetCurrentVisualConfig() is { } config)
        {
            m_lockColor = config.Find<ColorData>(m_lockColorParameter)?.Color ?? m_lockColor;
            m_unlockColor = config.Find<ColorData>(m_unLockColorParameter)?.Color ?? m_unlockColor;
            m_tutorialColor = config.Find<ColorData>(m_tutorialColorParameter)?.Color ?? m_tutorialColor;
        }
        (LockCount, CurrentUnlockCount, UnlockIndexesList) = (data.StartLockCount, data.CurrentLockCount, data.UnlockIndexesList);
        m_lockRoot.LocalRotation = Quaternion.Identity;
        // Read only once, before the first flight has moved the pieces; reading at each Init could
        // take flown positions for resting ones.
        m_itemPlaces ??= Array.ConvertAll(m_blockItems, static piece => piece.Rect.AnchoredPosition);
        for (var i = 0; i < m_blockItems.Length; i++)
        {
            var piece = m_blockItems[i].Rect;
            (piece.AnchoredPosition, piece.Node.LocalRotation) = (m_itemPlaces[i], Quaternion.Identity);
            // The last flight faded the pieces out.
            piece.Node.GetComponent<CanvasGroup>()!.Alpha = 1;
        }
        // Comes after the counts are set, because the colour of the lights is worked out from
        // them.
        SetActiveTutorial(false);
        for (var i = 0; i < m_circles.Length; i++)
        {
            // A single light stands in the middle.
            m_circles[i].Node.ActiveSelf = i < LockCount;
            // Two lights stand at (0 − 0.5) × 24 = −12 and (1 − 0.5) × 24 = 12.
            m_circles[i].Rect.AnchoredPosition = new(LockCount == 1 ? 0 : (i - 0.5f) * CircleDistance, 0);
            m_circles[i].Node.LocalScale = Vector3.One;
        }
    }

    public void InitCellIndex(int index) => CellIndex = index;

    /// <summary>
    /// Clears the mark as well as the tweens, since the Release that would have cleared it may be
    /// stopped with them.
    /// </summary>
    public void DeInit()
    {
        m_unlockInProcess = false;
        Tweens.Kill(this);
    }

    public void ProcessEndMove(bool useMove) { }

    public void SetActiveTutorial(bool isActive)
    {
        var color = isActive ? m_tutorialColor : m_lockColor;
        foreach (var image in m_lockerImages) image.Color = color;
        // In the tutorial all lights share its colour. Otherwise, with 2 wanted at first, 1 still
        // wanted and [1] in the list, the right light is gold and the left keeps the lock colour.
        for (var i = 0; i < m_circles.Length; i++)
            m_circles[i].Color = !isActive && CurrentUnlockCount < LockCount && UnlockIndexesList.Contains(i) ? m_unlockColor : color;
    }

    /// <summary>
    /// Returns true once the lock is open. A double lock with a letter found on its left goes from
    /// 2 to 1, lights circle 0 and returns false; a letter on its right then lights circle 1,
    /// brings it to 0 and returns true.
    /// </summary>
    public bool TryUnlock(bool isLeft, Action? callback = null)
    {
        // Nothing is left to count, so the lock is removed without an animation.
        if (CurrentUnlockCount < 1)
        {
            m_cellLockerGenerator?.OnLockerUnlocked(this);
            m_cellLockerGenerator?.Remove(this);
            return true;
        }
        // A single lock has just the first light, whichever side the letter is on.
        var circle = LockCount == 1 || isLeft ? 0 : 1;
        UnlockIndexesList.Add(circle);
        CurrentUnlockCount--;
        // Built before the early return, so the light also jumps when the lock stays shut.
        var sequence = new Sequence(this).Append(UseCircle(m_circles[circle]));
        if (CurrentUnlockCount > 0) return false;

        m_unlockInProcess = true;
        // Told now and not after the flight, so the rules need not wait for the animation. The
        // removal comes later, through Release.
        m_cellLockerGenerator?.OnLockerUnlocked(this);
        sequence.Append(FlyApart).AppendPause(m_delayForDespawn).Append(() =>
        {
            Release();
            callback?.Invoke();
        });
        return true;
    }

    public void Unlock()
    {
        // A lock already flying apart must not start a second flight or be removed twice.
        if (m_unlockInProcess) return;
        m_unlockInProcess = true;
        CurrentUnlockCount = 0;
        m_cellLockerGenerator?.OnLockerUnlocked(this);
        // The lights vanish at once, as no single neighbour is being ticked off here.
        foreach (var circle in m_circles) circle.Color = circle.Color.WithAlpha(0);
        new Sequence(this).Append(FlyApart).AppendPause(m_delayForDespawn).Append(Release);
    }

    /// <summary>
    /// Only for show: the counts and the lights are untouched.
    /// </summary>
    public void PlayCantUse()
    {
        Tweens.Kill(m_lockRoot);
        m_lockRoot.LocalRotation = Quaternion.Identity;
        var sequence = new Sequence(this);
        // Turns to 12, −12, 12 and −12 degrees in 0.06 s each; the half-length turn below brings
        // it upright, 0.27 s in all.
        for (var i = 0; i < m_cantUseRotateCount; i++) Turn(i % 2 == 0 ? m_rotationAngleCantUse : -m_rotationAngleCantUse, m_cantUseRotationDuration);
        Turn(0, m_cantUseRotationDuration / 2);

        void Turn(float angle, float duration) => sequence.Append(m_lockRoot.LocalRotateTo(new(0, 0, angle), duration).SetEase(TweenEase.InOutSine));
    }

    /// <summary>One of its two counts is taken off by a booster.</summary>
    public void PlayDoubleLockerRevealAnimation(float startDelay)
    {
        // By the rules it is one at once: the next letter may come, or the level be left, before it looks like one.
        (LockCount, CurrentUnlockCount, UnlockIndexesList) = (1, 1, []);
        var sequence = new Sequence(this).AppendPause(startDelay)
            .Append(Node.ScaleTo(1.25f, 0.2f).SetEase(TweenEase.OutQuad))
            .Append(Node.ScaleTo(1, 0.25f).SetEase(TweenEase.OutBack));
        // Inserted at fixed times so that the colours run beside the scaling: to gold in the 0.2 s
        // of growth, and back in the 0.25 s of shrinking.
        foreach (var image in m_circles.Concat(m_lockerImages))
            sequence.Insert(startDelay, image.ColorTo(m_unlockColor, 0.2f)).Insert(startDelay + 0.2f, image.ColorTo(m_lockColor, 0.25f));
        sequence.Append(() =>
        {
            // Lays the lock out as a single one, with its light in the middle. Skipped when the
            // lock has begun to open meanwhile, since Init would put the flying pieces back.
            if (!m_unlockInProcess) Init(new BlockerData { StartLockCount = 1, CurrentLockCount = 1 });
        });
    }

    public Color GetLockColor() => m_lockColor;
    public Color GetUnlockColor() => m_unlockColor;
    public Color GetTutorialColor() => m_tutorialColor;

    protected override void OnDestroyed() => DeInit();

    /// <summary>
    /// Between the middles of the two lights.
    /// </summary>
    internal const float CircleDistance = 24;

    void Release()
    {
        // Cleared before the removal, so that the lock can open again when it is reused.
        m_unlockInProcess = false;
        m_cellLockerGenerator?.Remove(this);
    }

    /// <summary>A light jumps as it goes on.</summary>
    Sequence UseCircle(Graphic circle) => new Sequence()
        .Append(circle.Rect.MoveYTo(m_moveUp, m_moveInDuration).SetEase(TweenEase.OutQuad))
        .Join(circle.Node.ScaleTo(m_bounceScale, m_moveInDuration).SetEase(TweenEase.OutQuad))
        .Join(circle.ColorTo(m_unlockColor, m_changeColorDuration))
        .Append(circle.Rect.MoveYTo(0, m_moveOutDuration).SetEase(TweenEase.InQuad))
        .Join(circle.Node.ScaleTo(1, m_moveOutDuration).SetEase(TweenEase.InQuad));

    /// <summary>
    /// Starts a sequence of its own and returns at once, so the caller's sequence has to wait out
    /// the flight by its pause. The lights are gone after 0.15 s, while the pieces move, turn and
    /// fade for 0.45 s.
    /// </summary>
    void FlyApart()
    {
        var sequence = new Sequence(this);
        foreach (var circle in m_circles) sequence.Join(circle.FadeTo(0, m_fadeCircleDuration));
        foreach (var (piece, target, angle) in m_blockItems)
            sequence.Join(piece.MoveTo(target, m_unlockDuration).SetEase(TweenEase.OutCubic))
                .Join(piece.Node.LocalRotateTo(new(0, 0, angle), m_unlockDuration))
                .Join(piece.Node.GetComponent<CanvasGroup>()!.FadeTo(0, m_unlockDuration).SetEase(TweenEase.InQuad));
    }
}
