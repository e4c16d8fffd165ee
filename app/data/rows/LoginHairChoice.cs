namespace OrrinKRAE.Mobile;

/// <summary>A hair that a new character may begin with.</summary>
public readonly record struct LoginHairChoice(int Id, int Gender, int Quality, int Sort, string Icon);
