using System;

namespace Game;

/// <summary>Runs the steps of a frame so that an exception in one of them doesn't affect the others.</summary>
internal static class FrameStep
{
    /// <summary>
    /// Runs a step on an object, unless that is null. Exceptions are logged, and the frame goes on: game rules fail in the same
    /// way on all clients, but a view may fail on this one alone, and the other clients wouldn't wait for it.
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
            Battle.Current.LogOnce(e, step);
        }
    }

    /// <inheritdoc cref="Try{T}(T, Action{T})"/>
    /// <param name="with">An argument for the step. A lambda that captured it instead would allocate in every frame.</param>
    public static void Try<T, TWith>(this T? subject, TWith with, Action<T, TWith> step) where T : class
    {
        if (subject == null) return;
        try
        {
            step(subject, with);
        }
        catch (Exception e)
        {
            Battle.Current.LogOnce(e, step);
        }
    }
}
