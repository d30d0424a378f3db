/*
 * Shows one sheet of number and letter pairs and throws it off the pad when it is done with. Spawn
 * takes the sheet and one symbol widget per pair from the pool and lays them out in a row.
 * PlayFlyAnimation then moves, turns and fades the paper, or hides it at once. OnHide undoes what
 * the animation changed, because the same widget is used again for other data.
 */
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Board;

/// <summary>One sheet of the pad.</summary>
public sealed class CipherSheetWidget : PoolableItem
{
    [Wired] internal UiRect m_animRoot = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal ManualLayoutGroup m_layoutGroup = null!;
    /// <summary>
    /// The second bounce starts at 1.08, where the first one ends, so the scale doesn't jump
    /// between them.
    /// </summary>
    internal TweenScaleParameters m_bounceInParameters = TweenSets.Scale(1, 1.08f, 0.12f), m_bounceOutParameters = TweenSets.Scale(1.08f, 1, 0.12f, TweenEase.InQuad);
    /// <summary>
    /// The starting point is also the rest position that OnHide puts the paper back to.
    /// </summary>
    internal TweenAnchorMoveParameters m_moveParameters = TweenSets.Move(Vector2.Zero, new(420, 70), 0.35f, TweenEase.InQuad);
    internal TweenRotationParameters m_rotationParameters = new TweenRotationParameters { Rotation = new(0, 0, 10) }.Lasting(0.35f, TweenEase.InQuad);
    /// <summary>
    /// The fade waits 0.15 s and then lasts 0.2 s, so it ends together with the 0.35 s move and
    /// turn.
    /// </summary>
    internal TweenFadeParameters m_fadeParameters = TweenSets.Fade(1, 0, 0.2f, delay: 0.15f);

    readonly List<CipherSheetSymbolWidget> m_symbols = [];

    public CipherSheetData CipherSheetData { get; private set; }

    /// <summary>The edge below the pad that stands for this sheet.</summary>
    public CanvasGroup? SheetPart { get; set; }

    public static CipherSheetWidget Spawn(CipherSheetData data, Node parent, PoolManager poolManager, CipherSheetController controller)
    {
        var sheet = poolManager.Spawn(Template.Of<CipherSheetTemplate>());
        sheet.Node.SetParent(parent, keepWorldPlacement: false);
        sheet.Rect.Stretch();
        sheet.CipherSheetData = data;
        foreach (var pair in data.SymbolDataList)
        {
            var symbol = poolManager.Spawn(Template.Of<CipherSheetSymbolTemplate>());
            symbol.Node.SetParent(sheet.m_layoutGroup.Node, keepWorldPlacement: false);
            // The size is looked up by the length of the index, so "7" asks for length 1 and "12"
            // for length 2. Without data for that length no size is set.
            if (controller.GetSizeData(pair.Index.Length) is { } size) symbol.SetSize(size.Size);
            symbol.SetText(pair.ToString());
            sheet.m_symbols.Add(symbol);
        }
        // Done once, after the last symbol has joined, so that the row is centred with all of them
        // in it.
        sheet.m_layoutGroup.Recalculate();
        return sheet;
    }

    /// <param name="force">It is gone at once.</param>
    public void PlayFlyAnimation(bool force)
    {
        // Stops a flight that is already running, so that two sequences don't pull at the same
        // paper.
        Tweens.Kill(this);
        if (force)
        {
            // No sequence runs on this path, so the edge below the pad has to be hidden here as
            // well.
            m_canvasGroup.Alpha = 0;
            HideSheetPart();
            return;
        }
        // Swells for 0.12 s, hides the edge at the peak, shrinks for 0.12 s and flies for 0.35 s:
        // 0.59 s in all.
        new Sequence(this)
            .Append(m_animRoot.Node.DOScale(m_bounceInParameters))
            .Append(HideSheetPart)
            .Append(m_animRoot.Node.DOScale(m_bounceOutParameters))
            .Append(m_animRoot.DOAnchorPos(m_moveParameters)).Join(m_animRoot.Node.DOLocalRotate(m_rotationParameters)).Join(m_canvasGroup.DOFade(m_fadeParameters));
    }

    protected override void OnHide()
    {
        // Has to come before the resets below, or a running tween would write over them.
        Tweens.Kill(this);
        // The symbols were spawned separately, so they are released one by one. The list is then
        // emptied, or the next use would dispose of them again.
        foreach (var symbol in m_symbols) symbol.Dispose();
        m_symbols.Clear();
        (SheetPart, m_canvasGroup.Alpha, m_animRoot.AnchoredPosition) = (null, 1, m_moveParameters.DefaultPosition);
        (m_animRoot.Node.LocalScale, m_animRoot.Node.LocalRotation) = (Vector3.One, Quaternion.Identity);
        base.OnHide();
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    /// <summary>
    /// Does nothing while no edge is assigned, as is the case after OnHide.
    /// </summary>
    void HideSheetPart() => SheetPart?.Alpha = 0;
}

/// <summary>One pair of a sheet.</summary>
public sealed class CipherSheetSymbolWidget : PoolableItem
{
    [Wired] internal Glyphora m_text = null!;

    public void SetSize(Vector2 size) => Rect.SizeDelta = size;
    public void SetText(string text) => m_text.SetText(text);
}

sealed class CipherSheetSymbolTemplate : Template<CipherSheetSymbolWidget>
{
    /// <summary>
    /// The box of 150 by 60 holds until SetSize replaces it.
    /// </summary>
    protected override Node Build(CipherSheetSymbolWidget symbol) =>
        new("Pair", rect: UiRect.Box(150, 60)) { symbol, Kit.Text("", 50, out symbol.m_text, FontWeight.Bold).OneLine() };
}
