using System;

namespace Game;

/// <summary>Lets each part of a frame stand for itself.</summary>
internal static class FrameStep
{
    /// <summary>
    /// Does something with an object, if there is one. What follows goes on even when it fails: a rule fails alike on all
    /// machines, but a view perhaps on this one only, and the others wouldn't wait for it.
    /// </summary>
    public static void Try<T>(this T? subject, Action<T> step) where T : class
    {
        if (subject == null) return;
        try
        {
            step(subject);
        }
        catch (Exception e)
        {
            Battle.Current.Tell(e, step);
        }
    }

    /// <inheritdoc cref="Try{T}(T, Action{T})"/>
    /// <param name="with">What the step needs: one that captured it would make garbage in every frame.</param>
    public static void Try<T, TWith>(this T? subject, TWith with, Action<T, TWith> step) where T : class
    {
        if (subject == null) return;
        try
        {
            step(subject, with);
        }
        catch (Exception e)
        {
            Battle.Current.Tell(e, step);
        }
    }
}
