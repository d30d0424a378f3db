using System.Runtime.InteropServices;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Loop;

namespace Zarnock.Engine.Platform;

/// <summary>
/// Gives memory back to the machine once the picture has come to rest, where nobody sees the hundredths of a second that it takes. A game
/// that stands open all day makes no garbage meanwhile, so nothing else would ever collect what its last screens have left. Once the player
/// seems to have gone, what only saves time goes too, whether anything still moves or not.
/// </summary>
sealed class Tidying
{
    /// <summary>Seconds. Somebody who thinks about a word is not gone yet.</summary>
    const double Rest = 2.5, Absence = 60;
    const long WorthCollecting = 8 << 20;

    bool m_isTidy, m_isLeftAlone, m_isCollectionDue;
    long m_allocatedAtLastCollection;

    /// <summary>
    /// The usual C library of Linux gives large blocks back as they are freed, if it is kept from learning to hoard them. What drivers take
    /// and free for each picture it should keep until the picture rests.
    /// </summary>
    public unsafe Tidying()
    {
        const int TrimThreshold = -1, MapThreshold = -3;
        if (!NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "mallopt", out var export)) return;
        var set = (delegate* unmanaged<int, int, int>)export;
        set(MapThreshold, 256 << 10);
        set(TrimThreshold, 4 << 20);
    }

    /// <param name="rest">Seconds for which nothing has moved.</param>
    public void AfterFrame(double rest)
    {
        var (wasTidy, wasLeftAlone) = (m_isTidy, m_isLeftAlone);
        (m_isTidy, m_isLeftAlone) = (rest >= Rest, GameHost.Current.SinceInput >= Absence);
        if (m_isLeftAlone && !wasLeftAlone)
        {
            GameHost.Current.LowMemory.Run();
            Gpu.Current.ReleaseUnusedShaders();
            // What is given up now is gone only at the end of the frame.
            m_isCollectionDue = true;
        }
        else if (m_isCollectionDue || m_isTidy && !wasTidy)
        {
            m_isCollectionDue |= m_isLeftAlone;
            Run();
        }
    }

    public void Run()
    {
        CollectGarbage();
        Gpu.Current.ReleaseUnseen();
        TrimNativeHeap();
    }

    /// <summary>So much new garbage also tells that code has run that is now needed no more.</summary>
    void CollectGarbage()
    {
        var allocated = GC.GetTotalAllocatedBytes();
        if (!m_isCollectionDue && allocated - m_allocatedAtLastCollection < WorthCollecting) return;
        (m_isCollectionDue, m_allocatedAtLastCollection) = (false, allocated);
        CodePages.Release();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        // They say what the graphics card may give up. Usually the next picture sees to that, but now there may be none for a long time.
        GC.WaitForPendingFinalizers();
    }

    /// <summary>The usual C library of Linux keeps what drivers have freed until it is told not to; the others don't know the call.</summary>
    static unsafe void TrimNativeHeap()
    {
        if (NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "malloc_trim", out var trim)) ((delegate* unmanaged<nuint, int>)trim)(0);
    }
}
