using Zarnock.Engine.Loop;

namespace Halvane;

/// <summary>Readies keys and typing for a game that starts, and ends them with it. No back end is made until a text has the focus.</summary>
static class NativeInputStart
{
    public static void Run()
    {
        GlyphoraNativeInput.Reset();
        ManagedInputBackend.Register();
        NativeKeyInputSession.Initialize();
        NativeInputSession.Initialize();
        DroppedMedia.Initialize();
        GameHost.Current.Quitting.Add(End);
        GameHost.Current.Ended.Add(End);
    }

    static void End()
    {
        var cleanup = new Cleanup();
        cleanup.Run(DroppedMedia.Reset);
        cleanup.Run(NativeInputSession.Reset);
        cleanup.Run(NativeKeyInputSession.Reset);
        cleanup.Run(GlyphoraNativeInput.Shutdown);
        cleanup.Finish();
    }
}
