using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

// Who draws gets a texture when its tiles have been sent. One that was replaced lives until nobody can be using it.
public abstract partial class GpuAtlas<TEntry>
{
    static readonly CatZone staticLogZone = Cat.Zone("GpuAtlas");
    static readonly List<RetiredTexture> retiredTextures = [];
    static TickHandle retiredTexturePolling;

    RenderTarget? publishedAtlasTexture;
    /// <summary>Replaced, but still the published one.</summary>
    RenderTarget? deferredRetirementTexture;
    GpuUploadTarget? deferredRetirementTarget;
    /// <summary>What is on the screen must be committed before another texture is published.</summary>
    bool publicationRequiresPresentationCommit;

    readonly record struct RetiredTexture(RenderTarget texture, GpuUploadTarget? uploadTarget, GpuFence fence);

    public event Action<Texture?>? AtlasTextureChanged;
    public static event Action<Texture?>? AnyAtlasTextureChanged;
    /// <summary>An atlas lost all its tiles: ask for them again.</summary>
    public static event Action? AnyAtlasContentLost;
    /// <summary>An atlas moved its tiles.</summary>
    public static event Action<GpuAtlas<TEntry>>? AnyAtlasCompacted;

    public Texture? AtlasTexture => publishedAtlasTexture;

    /// <summary>The frame's meshes are in place: tiles and textures that only the last frame showed can go.</summary>
    public void CommitPresentationAfterPublication()
    {
        var isWithdrawn = publicationRequiresPresentationCommit && atlasTexture is null && publishedAtlasTexture == deferredRetirementTexture;
        publicationRequiresPresentationCommit = false;
        if (isWithdrawn) Publish(null);
        else PublishCommittedTexture();
        CommitDeferredTileRetirements();
        ReleaseBatchProtection();

        if (!reclaimPending || allocatedThisFrame) return;
        reclaimPending = false;
        RecycleDeadPages();
        Compact();
        TryShrinkAtlas();
        // A listener may have let go of more meanwhile.
        reclaimPending |= !IsSettled;
    }

    /// <summary>The texture holds what it should, and no upload and no replacement is under way.</summary>
    bool IsSettled => !StorageLost && gpuUploadTickets.Count == 0 && deferredTileRetirements.Count == 0 && !publicationRequiresPresentationCommit
        && deferredRetirementTexture is null;

    void PublishCommittedTexture()
    {
        if (!publicationRequiresPresentationCommit && atlasTexture is not null && atlasTexture != publishedAtlasTexture) Publish(atlasTexture);
    }

    void Publish(RenderTarget? texture)
    {
        publishedAtlasTexture = texture;
        InvokeSafely(AtlasTextureChanged, changed => changed(texture), nameof(AtlasTextureChanged));
        InvokeSafely(AnyAtlasTextureChanged, changed => changed(texture), nameof(AnyAtlasTextureChanged));
        CompleteDeferredTextureRetirement();
    }

    void DeferTextureRetirement(RenderTarget texture, GpuUploadTarget? target)
    {
        if (deferredRetirementTexture is not null && deferredRetirementTexture != texture)
            throw new InvalidOperationException("A texture replacement is already awaiting publication.");
        (deferredRetirementTexture, deferredRetirementTarget) = (texture, target);
    }

    void CompleteDeferredTextureRetirement()
    {
        var (texture, target) = (deferredRetirementTexture, deferredRetirementTarget);
        (deferredRetirementTexture, deferredRetirementTarget) = (null, null);
        RetireTexture(texture, target);
    }

    /// <summary>Destroys a texture when the card has passed this point and no upload writes into it any more.</summary>
    static void RetireTexture(RenderTarget? texture, GpuUploadTarget? target)
    {
        target?.Close();
        if (!EngineObject.Exists(texture)) return;
        retiredTextures.Add(new(texture, target, Gpu.Current.CreateFence()));
        CoreLoop.PreRendering.Toggle(ref retiredTexturePolling, PollRetiredTextures, active: true);
    }

    static void PollRetiredTextures()
    {
        for (var i = retiredTextures.Count - 1; i >= 0; i--)
        {
            var retired = retiredTextures[i];
            if (retired.uploadTarget is { IsReleased: false } || !retired.fence.IsPassed) continue;
            retired.fence.Dispose();
            retired.texture.Destroy();
            RemoveUnordered(retiredTextures, i);
        }
        CoreLoop.PreRendering.Toggle(ref retiredTexturePolling, PollRetiredTextures, active: retiredTextures.Count > 0);
    }

    static void InvokeSafely<TSubscriber>(TSubscriber? subscribers, Action<TSubscriber> invoke, string eventName) where TSubscriber : Delegate
    {
        foreach (var subscriber in Delegate.EnumerateInvocationList(subscribers))
        {
            try
            {
                invoke(subscriber);
            }
            catch (Exception e)
            {
                staticLogZone.MeowError($"[GpuAtlas] {eventName} subscriber raised {e.GetType().Name}: {e.Message}");
            }
        }
    }
}
