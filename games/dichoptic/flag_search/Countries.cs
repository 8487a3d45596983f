namespace Whale.Dichoptic.FlagSearch;

/// <summary>Two-letter codes of the countries whose flags appear.</summary>
static class Countries
{
    public static readonly string[] All =
        ["cn", "jp", "ca", "br", "fr", "gb", "ch", "se", "za", "tr", "gr", "jm", "it", "pl", "au", "no", "ml", "de"];

    /// <summary>Pairs of similar flags. They differ in a colour, in the order of the stripes, or in a few stars.</summary>
    public static readonly string[][] LookAlikes = [["it", "ie"], ["pl", "id"], ["au", "nz"]];
}
