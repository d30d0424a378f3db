using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>A hand that points at what is to be touched.</summary>
public sealed class TutorialHandController : UiComponent
{
    /// <summary>Comes from the side, and leaves the number of a cell to be seen.</summary>
    public const float CellAngle = 39.545f;

    /// <summary>Leaves the letter of a key to be seen.</summary>
    public static readonly Vector3 BelowLetter = new(14, -34, 0);

    /// <summary>How long it takes to come and to tap twice.</summary>
    public const float TwoTaps = 2.3f;

    const ETutorialFingerType FingerType = ETutorialFingerType.Flat;

    [Wired] internal Node m_targetTransform = null!;
    /// <summary>One for each way to draw a hand.</summary>
    [Wired] internal List<TutorialHandData> m_tutorialHandDataList = null!;

    Node? m_chaseTransform;
    Vector3 m_chaseOffset;

    /// <summary>What it stays on.</summary>
    public Node? Target => m_chaseTransform;

    TutorialHandWidget Hand => field ??= m_tutorialHandDataList.First(data => data.TutorialFingerType == FingerType).FingerWidget;

    public void SetPosition(Vector3 position) => m_targetTransform.Position = position;

    /// <summary>Stays on something that moves; null leaves the hand where it is.</summary>
    public void SetChaseTransform(Node? chaseTransform) => (m_chaseTransform, m_chaseOffset) = (chaseTransform, default);

    /// <param name="angle">In degrees.</param>
    public void SetHandRotation(float angle) => Hand.SetRotation(angle);

    public Tween ShowAnimation() => Hand.ShowAnimation();

    public Tween HideAnimation() => Hand.HideAnimation();

    /// <summary>Comes to the middle of something, and stays there when that moves.</summary>
    public void PointAt(Node target, float angle = 0, Vector3 shift = default)
    {
        (m_chaseTransform, m_chaseOffset) = (target, (target.Rect?.Middle() ?? target.Position) - target.Position + shift);
        SetPosition(target.Position + m_chaseOffset);
        SetHandRotation(angle);
        ShowAnimation();
    }

    public void Withdraw()
    {
        SetChaseTransform(null);
        HideAnimation();
    }

    protected override void OnAwake()
    {
        foreach (var data in m_tutorialHandDataList) data.FingerWidget.SetActive(data.TutorialFingerType == FingerType);
    }

    protected override void OnUpdate()
    {
        if (Exists(m_chaseTransform)) SetPosition(m_chaseTransform.Position + m_chaseOffset);
    }
}

public sealed record TutorialHandData(ETutorialFingerType TutorialFingerType, TutorialHandWidget FingerWidget);
