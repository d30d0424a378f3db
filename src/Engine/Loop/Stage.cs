namespace Zarnock.Engine.Loop;

/// <summary>The names of the loop's stages, in the order of a frame.</summary>
public static class Stage
{
    public static class Frame;

    /// <summary>The window's events are read; pause, focus and quit are told.</summary>
    public static class Input;

    /// <summary>Runs once for each fixed step that fits into the time since the last frame: 0 to n times.</summary>
    public static class FixedUpdate
    {
        public static class Components;
    }

    public static class PreUpdate;

    public static class Update
    {
        /// <summary>The per-frame work of the scene, made of the other stages here.</summary>
        public static class Scene;
        /// <summary>Pointers and keys reach their handlers.</summary>
        public static class Dispatch;
        public static class Ticks;
        /// <summary>Posts of other threads, then the methods that wait for a frame, a time or a condition.</summary>
        public static class Waits;
        public static class Components;
        public static class Tweens;
    }

    public static class PreLateUpdate
    {
        public static class Components;
    }

    public static class Canvases
    {
        /// <summary>The canvases are about to be rebuilt.</summary>
        public static class PreRendering;
        /// <summary>Layout, clipping and graphics, then the texts.</summary>
        public static class Rendering;
        public static class Captures;
    }

    public static class Rendering;

    /// <summary>End-of-frame waits, then what subscribed, then the destruction of what was given up in this frame.</summary>
    public static class EndOfFrame;
}
