using System;

namespace Game;

/// <summary>Runs the steps of a frame so that an exception in one of them doesn't affect the others.</summary>
internal static class FrameStep
{
    /// <summary>
    /// Runs a step on an object, if the object isn't null. Exceptions are only logged, so that the rest of the frame still runs. Otherwise,
    /// an error in one client's view would desync that client from the others.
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
    /// <param name="with">An argument for the step. If the lambda captured it instead, every call would allocate memory.</param>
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
