namespace OrrinKRAE.Mobile;

/// <summary>A hair that a new character may begin with.</summary>
/// <param name="Figure">The picture of a whole new character with it.</param>
public readonly record struct LoginHairChoice(int Id, int Gender, int Quality, int Sort, string Icon, string Figure = "");
