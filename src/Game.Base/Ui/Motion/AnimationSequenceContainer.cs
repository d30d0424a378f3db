using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Motion;

/// <summary>How one property moved, of a node that is named by the way to it: "Body/Title".</summary>
/// <param name="PropertyName">One of those that <see cref="AnimationSequenceContainer"/> knows. Others are left out.</param>
public sealed record AnimationData(string Path, string PropertyName, AnimationCurve AnimationCurve);

public sealed record AnimationEventKeyData(string Id, float TimePosition);

/// <summary>A movement that was recorded as curves, and plays on any nodes of the same names.</summary>
public sealed class AnimationSequenceContainer(AnimationData[] animationDataList, AnimationEventKeyData[] animationEventKeyDataList)
{
    /// <summary>Waits until it is resumed, and can be played again and again.</summary>
    public Sequence? CurrentSequence { get; private set; }

    /// <param name="callbacks">By the ids of the events at which they are called.</param>
    public void Initialize(Node? root, IReadOnlyDictionary<string, Action> callbacks)
    {
        if (root is null) return;
        var sequence = new Sequence().SetReusable();
        sequence.Pause();
        foreach (var (path, property, curve) in animationDataList)
        {
            var node = path == "" ? root : root.FindPath(path) ?? throw new ArgumentException($"{root.Name} has no {path} to move.", nameof(root));
            if (property == "m_IsActive")
            {
                foreach (var key in curve.Keys) sequence.Insert(key.Time, () => node.ActiveSelf = key.Value > 0.5f);
            }
            else if (FindSetter(node, property) is { } set)
            {
                var (start, end) = (curve.Keys[0].Time, curve.Keys[^1].Time);
                sequence.Insert(start, Tween.FromTo(start, end, end - start, time => set(curve.Evaluate(time))).SetEase(TweenEase.Linear));
            }
        }
        foreach (var (id, callback) in callbacks)
            if (animationEventKeyDataList.SingleOrDefault(key => key.Id == id) is { } key) sequence.Insert(key.TimePosition, callback);
        CurrentSequence = sequence;
    }

    public void DeInitialize()
    {
        CurrentSequence?.Kill();
        CurrentSequence = null;
    }

    static Action<float>? FindSetter(Node node, string property)
    {
        var (rect, group, graphic) = (node.Rect!, node.GetComponent<CanvasGroup>()!, node.GetComponent<Graphic>()!);
        return property switch
        {
            "m_AnchoredPosition.x" => x => rect.AnchoredPosition = rect.AnchoredPosition with { X = x },
            "m_AnchoredPosition.y" => y => rect.AnchoredPosition = rect.AnchoredPosition with { Y = y },
            "m_LocalScale.x" => x => node.LocalScale = node.LocalScale with { X = x },
            "m_LocalScale.y" => y => node.LocalScale = node.LocalScale with { Y = y },
            "m_LocalRotation.z" => z => node.LocalRotation = node.LocalRotation with { Z = z },
            "m_Alpha" => alpha => group.Alpha = alpha,
            "m_Color.r" => red => graphic.Color = graphic.Color with { R = red },
            "m_Color.g" => green => graphic.Color = graphic.Color with { G = green },
            "m_Color.b" => blue => graphic.Color = graphic.Color with { B = blue },
            "m_Color.a" => alpha => graphic.Color = graphic.Color.WithAlpha(alpha),
            _ => null,
        };
    }
}
