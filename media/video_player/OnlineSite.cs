using System.Text.RegularExpressions;

namespace Whale.Media.VideoPlayer;

/// <summary>A site whose pages may be opened, and how its films begin by themselves and without comments over them.</summary>
/// <param name="host">Such as "player.example.com"; what stands before it with a point belongs to it too.</param>
/// <param name="parameters">What its addresses get where they don't have it, such as "autoplay=1".</param>
/// <param name="hidden">A CSS selector for what lies over the film.</param>
/// <param name="switchedOff">A CSS selector for switches that are to be clicked once.</param>
public sealed record OnlineSite(string host, string[] parameters, string hidden, string switchedOff)
{
    public bool Has(Uri address) =>
        address.Host.Equals(host, StringComparison.OrdinalIgnoreCase) || address.Host.EndsWith("." + host, StringComparison.OrdinalIgnoreCase);

    /// <summary>The address with which the film begins by itself and can be heard.</summary>
    public Uri Enhance(Uri address)
    {
        var query = Regex.Replace(address.Query.TrimStart('?'), @"\bmuted=1\b", "muted=0");
        foreach (var parameter in parameters)
            if (!query.Contains(parameter[..(parameter.IndexOf('=') + 1)])) query += query == "" ? parameter : "&" + parameter;
        return new UriBuilder(address) { Query = query }.Uri;
    }
}
