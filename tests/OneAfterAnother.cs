using Xunit;

// There is one engine at a time, and the client's state is static: tests never run side by side.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
