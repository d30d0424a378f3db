namespace Halvane;

/// <summary>Writes what the pipeline itself reads when it chooses the faces of a text.</summary>
public abstract class FaceChoiceModifier<T> : PooledAttributeModifier<T>
{
    private protected sealed override AttributeChannel CreateChannel() => new Channel();

    /// <summary>Only clears the values, when the last of those who write them has gone.</summary>
    sealed class Channel : AttributeChannel<T>
    {
        protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator) { }
    }
}
