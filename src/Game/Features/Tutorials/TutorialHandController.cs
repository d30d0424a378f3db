using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>A hand that points at what is to be touched.</summary>
public sealed class TutorialHandController : UiComponent
{
    const ETutorialFingerType FingerType = ETutorialFingerType.Flat;

    [Wired] internal Node m_targetTransform = null!;
    /// <summary>One for each way to draw a hand.</summary>
    [Wired] internal List<TutorialHandData> m_tutorialHandDataList = null!;

    Node? m_chaseTransform;

    TutorialHandWidget Hand => field ??= m_tutorialHandDataList.First(data => data.TutorialFingerType == FingerType).FingerWidget;

    public void SetPosition(Vector3 position) => m_targetTransform.Position = position;

    /// <summary>Stays on something that moves; null leaves the hand where it is.</summary>
    public void SetChaseTransform(Node? chaseTransform) => m_chaseTransform = chaseTransform;

    /// <param name="angle">In degrees.</param>
    public void SetHandRotation(float angle) => Hand.SetRotation(angle);

    public Tween ShowAnimation() => Hand.ShowAnimation();

    public Tween HideAnimation() => Hand.HideAnimation();

    protected override void OnAwake()
    {
        foreach (var data in m_tutorialHandDataList) data.FingerWidget.SetActive(data.TutorialFingerType == FingerType);
    }

    protected override void OnUpdate()
    {
        if (Exists(m_chaseTransform)) SetPosition(m_chaseTransform.Position);
    }
}

public sealed record TutorialHandData(ETutorialFingerType TutorialFingerType, TutorialHandWidget FingerWidget);
