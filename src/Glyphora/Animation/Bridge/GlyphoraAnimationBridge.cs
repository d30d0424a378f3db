using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>
/// For animations that write the fields of a text or its modifiers directly, past their properties: after each step it finds what has changed, and does
/// what the property would have done.
/// </summary>
public sealed partial class GlyphoraAnimationBridge : Component
{
    [StateList(nameof(BindHandlers))] AnimationHandler?[] handlers = [];

    ReferenceBinding<AnimationHandler>? boundHandlers;

    public GlyphoraBase? TextComponent => Exists(field) ? field : field = Node.GetComponent<GlyphoraBase>();

    protected override void OnEnabled()
    {
        if (TextComponent is not { } text) return;
        text.Animated += RunHandlers;
        boundHandlers = new(handler => handler.Bind(text), handler => handler.Unbind());
        BindHandlers();
    }

    protected override void OnDisabled()
    {
        TextComponent?.Animated -= RunHandlers;
        boundHandlers?.Clear();
        boundHandlers = null;
    }

    void BindHandlers() => boundHandlers?.Reconcile(handlers);

    void RunHandlers()
    {
        for (var i = 0; i < boundHandlers?.Count; i++) boundHandlers[i].Diff();
    }
}
