namespace Whale.Dichoptic.FlagSearch;

/// <summary>Whose flags there are, by two letters.</summary>
static class Countries
{
    public static readonly string[] All = ["cn", "jp", "ca", "br", "fr", "gb", "ch", "se", "za", "tr", "gr", "jm", "it", "pl", "au", "no", "ml", "de"];

    /// <summary>Told apart by a colour, by a few stars or by what is on which side.</summary>
    public static readonly string[][] LookAlikes = [["it", "ie"], ["pl", "id"], ["au", "nz"]];
}
