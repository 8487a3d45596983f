using System.Text.RegularExpressions;

namespace Whale.Media.VideoPlayer;

/// <summary>A site that may be opened, with settings that start its films and hide the viewers' comments.</summary>
/// <param name="host">Host name, such as "player.example.com". Its subdomains are included.</param>
/// <param name="parameters">URL parameters to add to the site's addresses, such as "autoplay=1".</param>
/// <param name="hiddenElements">CSS selector for elements to hide, such as comments that cover the film.</param>
/// <param name="switchesToClick">CSS selector for switches to click once, such as the one that turns comments off.</param>
public sealed record OnlineSite(string host, string[] parameters, string hiddenElements, string switchesToClick)
{
    public bool Has(Uri address)
    {
        var isSubdomain = address.Host.EndsWith("." + host, StringComparison.OrdinalIgnoreCase);
        return isSubdomain || address.Host.Equals(host, StringComparison.OrdinalIgnoreCase);
    }

    /// <summary>
    /// Adds the site's parameters to a URL, for example to start the film automatically. Also replaces "muted=1" with "muted=0".
    /// </summary>
    public Uri AddParametersTo(Uri address)
    {
        var query = Regex.Replace(address.Query.TrimStart('?'), @"\bmuted=1\b", "muted=0");
        foreach (var parameter in parameters)
        {
            var equalsSignIndex = parameter.IndexOf('=');
            if (equalsSignIndex < 0) continue; // The catalogue contains a mistake.
            var nameAndEqualsSign = parameter[..(equalsSignIndex + 1)];
            if (query.Contains(nameAndEqualsSign)) continue;
            query += query == "" ? parameter : "&" + parameter;
        }
        return new UriBuilder(address) { Query = query }.Uri;
    }
}
