/** Attributes of a tag in a server text; `children` is the text between the tags. */
export type TagAttributes = Record<string, string>;

/** What names the document of a PDF link: its id or, failing that, its file name. */
export function resolvePdfAttachmentRef(
  attributes: TagAttributes,
): { param: 'id' | 'name'; value: string } | undefined {
  const id = attributes.id?.trim();
  if (id) return { param: 'id', value: id };
  const name = attributes.name?.trim();
  return name ? { param: 'name', value: name } : undefined;
}

export function normalizePdfAttachmentTagAttributes(typeName: string, attributes: TagAttributes): TagAttributes {
  if (typeName !== 'a' || attributes.type !== 'pdf') return attributes;
  const trimmed = { ...attributes };
  for (const key of ['id', 'name']) {
    if (trimmed[key] !== undefined) trimmed[key] = trimmed[key].trim();
  }
  return trimmed;
}

/** The address of the page that shows a linked PDF document. */
export function buildPdfPreviewUrl(attributes: TagAttributes, documentBaseUrl: string): string {
  const title = encodeURIComponent(attributes.children || attributes.title || '');
  const document = resolvePdfAttachmentRef(attributes);
  const reference = document ? `${document.param}=${encodeURIComponent(document.value)}&` : '';
  return `${documentBaseUrl}/pdf.html?${reference}title=${title}`;
}
