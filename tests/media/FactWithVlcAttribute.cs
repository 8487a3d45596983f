using Whale.Media.Film;

namespace Whale.Tests.Media;

/// <summary>A test that needs VLC. It is skipped if VLC isn't installed.</summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class FactWithVlcAttribute : FactAttribute
{
    public FactWithVlcAttribute() => Skip = VlcLibrary.IsInstalled ? null : FilmPlayer.MissingDecoder;
}
